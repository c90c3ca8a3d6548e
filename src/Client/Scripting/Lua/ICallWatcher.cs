namespace QVEngine;

/// <summary>Hears of each call that a script makes into the client.</summary>
internal interface ICallWatcher
{
    /// <returns>What <see cref="After"/> gets back.</returns>
    int Before();

    /// <param name="call">The member that was called, such as "Role:AddHP".</param>
    void After(LuaState scripts, string call, int before);
}
