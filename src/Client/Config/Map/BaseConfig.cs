using Zorva.Engine;

namespace Game;

/// <summary>An object placed on a map, as stored in the map file. Lengths are in hundredths of a unit.</summary>
public class BaseConfig
{
    public int id;

    /// <summary>For holes: the ID of the hole type in the config table. Other objects don't use it.</summary>
    public int id_obj;

    public string name = "";

    // The scene objects that show this map object: its model (GO) and, for bridges only, its particle effect (Gfx). Looked up by name when
    // the map is built.
    public string nameGO = "";
    [NotStored] public SceneObject? goConfig;
    public string nameGfx = "";
    [NotStored] public SceneObject? goGfx;

    public AreaShapeType gridAreaType = AreaShapeType.Sphere;
    public int sphere_Radius = 20;
    public int sphere_InnerRadius;
    public int rect_Width = 20;
    public int rect_Height = 20;
    public int centerX;
    public int centerZ;
    public int heightY;
    public int angleWH;

    /// <summary>Half of a rectangle's size along x, in hundredths of a unit.</summary>
    public int rect_AngleW = 20;

    /// <summary>Half of a rectangle's size along z, in hundredths of a unit.</summary>
    public int rect_AngleH = 20;

    public BaseConfig() { }

    public BaseConfig(string name) => this.name = name;

    public virtual void SearchGO() => Search(nameGO, ref goConfig);
    public void SearchGfx() => Search(nameGfx, ref goGfx);

    protected static void Search(string name, ref SceneObject? found)
    {
        if (name != "") found = Scene.FindAny(name);
    }
}

/// <summary>An object placed on a map, converted to fixed-point numbers for the simulation.</summary>
public abstract class BaseConfig_Fix(BaseConfig bc)
{
    /// <summary>The record from the map file.</summary>
    internal readonly BaseConfig config = bc;

    public readonly Fix r = Fix.Ratio(bc.sphere_Radius, Fix.IR);
    public readonly Fix rInner = Fix.Ratio(bc.sphere_InnerRadius, Fix.IR);
    public readonly Fix x = Fix.Ratio(bc.centerX, Fix.IR);
    public readonly Fix z = Fix.Ratio(bc.centerZ, Fix.IR);
    public readonly Fix heightY = Fix.Ratio(bc.heightY, Fix.IR);

    /// <summary>If the object is a rectangle, half its width (its extent along x).</summary>
    public readonly Fix w = Fix.Ratio(bc.rect_AngleW, Fix.IR);

    /// <summary>If the object is a rectangle, half its depth (its extent along z).</summary>
    public readonly Fix h = Fix.Ratio(bc.rect_AngleH, Fix.IR);

    /// <summary>The number of the last area query that returned this object. Prevents a query from returning it twice.</summary>
    internal int gathering;
}
