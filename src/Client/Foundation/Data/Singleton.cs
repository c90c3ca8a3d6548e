using System.Threading;

namespace Game;

/// <summary>Provides a shared instance of T, which is created on first use. Thread-safe.</summary>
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

    /// <summary>Discards the shared instance. The next access creates a new one.</summary>
    public static void Depose() => s_instance = null;
}
