using System;
using System.Collections.Generic;
using System.Text;
using QVEngine;
using Xunit;
using Zorva.Tests.Samples;

namespace Zorva.Tests;

public sealed class LuaStateTests : IDisposable
{
    private readonly LuaState _lua = new();
    private readonly List<string> _errors = [];

    public LuaStateTests()
    {
        ScriptTypes.Open(typeof(Robot).Assembly);
        LuaState.ErrorOutput = _errors.Add;
    }

    public void Dispose()
    {
        LuaState.ErrorOutput = null;
        _lua.Dispose();
    }

    private object? Run(string script, params ReadOnlySpan<object?> arguments)
    {
        object? result = _lua.Load(Encoding.UTF8.GetBytes(script), "test.lua").Call(arguments);
        Assert.Empty(_errors);
        return result;
    }

    [Theory]
    [InlineData("return r:Add(2, 3)", 5.0)]
    [InlineData("return r:Scale(2)", 105.0)]
    [InlineData("return r:Scale(2, 1)", 6.0)]
    [InlineData("return r:Join('-', 'a', 'b', 'c')", "a-b-c")]
    [InlineData("return r:Join('-')", "")]
    [InlineData("return r:Pick(3)", "int 3")]
    [InlineData("return r:Pick(3.5)", "double 3.5")]
    [InlineData("return r:Pick('x')", "text x")]
    [InlineData("return r:Pick(r)", "robot Rob")]
    [InlineData("return r:Pick(Zorva.Tests.Samples.Colour.Green, 2)", "2 Green")]
    [InlineData("return table.concat({ tostring(r:TryTake('bolt', 4)), select(2, r:TryTake('bolt', 4)) }, ' ')", "true 1 5")]
    [InlineData("r.energy = r.energy + 1.9; return r.energy", 11.0)]
    [InlineData("r.Name = 'Ann'; return r.Name", "Ann")]
    [InlineData("return r.Weight", 2.5)]
    [InlineData("r.colour = 5; return r.colour == Zorva.Tests.Samples.Colour.Green", true)]
    [InlineData("return Zorva.Tests.Samples.Robot.Maker", "Zorva")]
    [InlineData("local R = Zorva.Tests.Samples.Robot; R.s_built = 4; return R.s_built", 4.0)]
    [InlineData("return Zorva.Tests.Samples.Robot.Build('Bea').Name", "Bea")]
    [InlineData("return Zorva.Tests.Samples.Robot('Cy').Name", "Cy")]
    [InlineData("return Zorva.Tests.Samples.Robot().Name", "none")]
    [InlineData("local g = Zorva.Tests.Samples.Giant(); return g.Name .. g:Add(1, 1) .. tostring(g.IsTall)", "giant2true")]
    [InlineData("return r.Codes[2] + #r.Codes", 7.0)]
    [InlineData("r.Parts[1] = 'wheel'; r.Parts:Add('eye'); return r.Parts[1] .. r.Parts[2] .. #r.Parts", "wheeleye3")]
    [InlineData("return r.Stock.bolt + (r.Stock.nut or 0)", 7.0)]
    [InlineData("return r:Sum({ 1, 2, 3 })", 6.0)]
    public void A_script_uses_the_members_of_a_class(string script, object expected) =>
        Assert.Equal(expected, Run("local r = ...; " + script, new Robot("Rob")));
}
