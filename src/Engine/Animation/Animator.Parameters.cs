/*
 * Stores an animator's parameter values as ints, in an array parallel to the controller's
 * parameter list. Overloads that take a name hash it to an id, which Get and Set look up by linear
 * search. Transition rules read the values through Get.
 */
using System.Collections.Generic;

namespace Zorva.Engine;

public sealed partial class Animator
{
    /// <summary>
    /// Index i belongs to Parameters[i]. SetBool stores 1 or 0, and a trigger is pending while
    /// non-zero.
    /// </summary>
    private int[] _values = [];

    /// <summary>The parameters of the controller.</summary>
    public IReadOnlyList<AnimatorParameter> Parameters => Controller?.Parameters ?? [];

    /// <summary>Sets a trigger. It stays set until the animator enters the state that the trigger starts.</summary>
    public void SetTrigger(int id) => Set(id, AnimatorParameterKind.Trigger, 1);
    public void SetTrigger(string name) => SetTrigger(Id(name));

    /// <summary>Clears a trigger that hasn't taken effect yet.</summary>
    public void ResetTrigger(int id) => Set(id, AnimatorParameterKind.Trigger, 0);
    public void ResetTrigger(string name) => ResetTrigger(Id(name));

    public bool GetBool(int id) => Get(id) != 0;
    public bool GetBool(string name) => GetBool(Id(name));
    public void SetBool(int id, bool value) => Set(id, AnimatorParameterKind.Bool, value ? 1 : 0);
    public void SetBool(string name, bool value) => SetBool(Id(name), value);

    public int GetInt(int id) => Get(id);
    public int GetInt(string name) => GetInt(Id(name));
    public void SetInt(int id, int value) => Set(id, AnimatorParameterKind.Int, value);
    public void SetInt(string name, int value) => SetInt(Id(name), value);

    /// <summary>
    /// Must run after the new controller is stored, because Parameters reads from it.
    /// </summary>
    private void ResetParameters()
    {
        _values = new int[Parameters.Count];
        for (int i = 0; i < _values.Length; i++) _values[i] = Parameters[i].Value;
    }

    private int Get(int id)
    {
        for (int i = 0; i < _values.Length; i++)
        {
            if (Parameters[i].Id == id) return _values[i];
        }
        // An unknown id reads as 0, so GetBool gives false.
        return 0;
    }

    private void Set(int id, AnimatorParameterKind kind, int value)
    {
        for (int i = 0; i < _values.Length; i++)
        {
            // The kind check lets Next call ResetTrigger for any rule's parameter: a bool or int
            // keeps its value.
            if (Parameters[i].Id == id && Parameters[i].Kind == kind) _values[i] = value;
        }
    }
}
