using System.Threading;

namespace Game;

/// <summary>One shared T, made when it is first asked for, by any thread.</summary>
public class Singleton<T> where T : class, new()
{
    private static readonly Lock s_lock = new();
    private static volatile T? s_instance;

    public static T Instance
    {
        get
        {
            if (s_instance is { } made) return made;
            lock (s_lock) return s_instance ??= new T();
        }
    }

    /// <summary>Lets go of it; whoever asks next gets a new one.</summary>
    public static void Depose() => s_instance = null;
}
