namespace QVEngine;

/// <summary>Is notified before and after every call from Lua into the client, for profiling.</summary>
internal interface ICallWatcher
{
    /// <returns>A value that is passed to <see cref="After"/>.</returns>
    int Before();

    /// <param name="call">The called member, such as "Role:AddHP".</param>
    void After(LuaState scripts, string call, int before);
}
