namespace QVEngine;

/// <summary>Is notified before and after every call from Lua into .NET, for example to find out what the call has changed.</summary>
internal interface ICallWatcher
{
    /// <returns>Any value. It is passed to <see cref="After"/> when the call ends.</returns>
    int Before();

    /// <param name="call">Name of the called member, such as "Role:AddHP".</param>
    /// <param name="before">The value that <see cref="Before"/> returned.</param>
    void After(LuaState scripts, string call, int before);
}
