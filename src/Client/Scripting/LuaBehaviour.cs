using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A component whose behaviour is implemented by a Lua table. Engine callbacks such as Update call the table's methods of the
/// same names. The methods are looked up once, when the table is bound.
/// </summary>
public sealed class LuaBehaviour : Behaviour
{
    public string luaClassName = "";
    [NotStored]
    public LuaTable? luaClassIntance;

    private LuaFunction? _updateFunction, _fixedUpdateFunction, _startFunction, _destroyFunction;
    private LuaFunction? _collisoinEnterFunction, _triggerEnterFunction, _triggerExitFunction, _drawGizmosFunction;

    public string GetLuaClassName() => luaClassName;

    public LuaTable? GetLuaClass() => luaClassIntance;

    /// <summary>
    /// Sets the Lua table that implements this component. The table must have the methods setBehaviour and setGameObject. All other methods
    /// are optional.
    /// </summary>
    public void BindLuaClass(LuaTable luaTable, string className)
    {
        luaClassName = className;
        luaClassIntance = luaTable;
        ForgetMethods();
        FindSetter("setBehaviour").Call(luaTable, this);
        FindSetter("setGameObject").Call(luaTable, Owner);

        _updateFunction = luaTable["Update"] as LuaFunction;
        _fixedUpdateFunction = luaTable["FixedUpdate"] as LuaFunction;
        _collisoinEnterFunction = luaTable["OnCollisionEnter"] as LuaFunction;
        _triggerExitFunction = luaTable["OnTriggerExit"] as LuaFunction;
        _triggerEnterFunction = luaTable["OnTriggerEnter"] as LuaFunction;
        _startFunction = luaTable["Start"] as LuaFunction;
        _drawGizmosFunction = luaTable["OnDrawGizmos"] as LuaFunction;
        _destroyFunction = luaTable["OnDestroy"] as LuaFunction;

        LuaFunction FindSetter(string name) =>
            luaTable[name] as LuaFunction ?? throw new LuaException($"the class {className} has no function '{name}'");
    }

    /// <summary>Calls a method of the table with a single argument. Does nothing if the table has no such method.</summary>
    public void CallMethod(string funcName, object? args)
    {
        if (luaClassIntance?[funcName] is not { } method) return;
        if (method is not LuaFunction function) throw new LuaException($"{luaClassName}.{funcName} is not a function");
        function.Call(luaClassIntance, args);
    }

    // Only game code and scripts call the following four methods. The engine never does, because it has no physics and no editor.
    public void OnCollisionEnter(object? contact) => _collisoinEnterFunction?.Call(luaClassIntance, contact);
    public void OnTriggerEnter(object? other) => _triggerEnterFunction?.Call(luaClassIntance, other);
    public void OnTriggerExit(object? other) => _triggerExitFunction?.Call(luaClassIntance, other);
    public void OnDrawGizmos() => _drawGizmosFunction?.Run(luaClassIntance);

    protected override void OnStart() => _startFunction?.Run(luaClassIntance);
    protected override void OnUpdate() => _updateFunction?.Run(luaClassIntance);
    protected override void OnFixedUpdate() => _fixedUpdateFunction?.Run(luaClassIntance);

    protected override void OnDestroy()
    {
        _destroyFunction?.Run(luaClassIntance);
        // The table and this component usually reference each other. Neither the .NET nor the Lua garbage collector can free such a cycle,
        // so break it here.
        ForgetMethods();
        luaClassIntance = null;
    }

    private void ForgetMethods()
    {
        _updateFunction = _fixedUpdateFunction = _startFunction = _destroyFunction = null;
        _collisoinEnterFunction = _triggerEnterFunction = _triggerExitFunction = _drawGizmosFunction = null;
    }
}
