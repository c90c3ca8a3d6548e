using System.Threading;

namespace Game;

/// <summary>One shared T, made when it is first asked for, by any thread.</summary>
public class Singleton<T> where T : class, new()
{
    private static readonly Lock _objLock = new();
    private static volatile T? instance;

    public static T Instance
    {
        get
        {
            if (instance is { } made) return made;
            lock (_objLock) return instance ??= new T();
        }
    }

    /// <summary>Lets go of it; whoever asks next gets a new one.</summary>
    public static void Depose() => instance = null;
}
