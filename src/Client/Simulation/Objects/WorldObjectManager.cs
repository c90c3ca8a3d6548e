using System.Text;

namespace Game;

/// <summary>Base class for managers that contain all of the battle's objects of one type, such as food.</summary>
public class WorldObjectManager<T> : LiveManager<T> where T : WorldObject
{
    public virtual void Destroy()
    {
        foreach (T obj in walk.Backward(list)) obj.Destroy();
        Clear();
    }

    public virtual void AfterReconnect() { }

    public void BeforeSimulate()
    {
        foreach (T obj in walk.Backward(list)) obj.Try(static obj => obj.BeforeSimulate());
    }

    public virtual void Simulate()
    {
        foreach (T obj in walk.Backward(list)) obj.Try(static obj => obj.Simulate());
    }

#pragma warning disable RS0030 // Visual only: dt is the duration of a rendered frame.
    public virtual void Render(float dt)
    {
        foreach (T obj in walk.Backward(list)) obj.Try(dt, static (obj, dt) => obj.Render(dt));
    }
#pragma warning restore RS0030

    /// <summary>Appends the state of all objects as text, limited to the values that are part of the state hash.</summary>
    public virtual StringBuilder GetHashString(StringBuilder sb)
    {
        foreach (T obj in list) obj.GetHashString(sb);
        return sb;
    }

    /// <summary>Like the other overload, but adds a heading and puts braces around each object.</summary>
    protected StringBuilder GetHashString(StringBuilder sb, string heading)
    {
        sb.Append('{').Append(heading).Append('=');
        foreach (T obj in list) obj.GetHashString(sb.Append('{')).Append("},");
        return sb.Append('}');
    }
}
