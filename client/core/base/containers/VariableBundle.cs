/*
 * Groups values of independent types into small structs, where the number of type arguments picks
 * the struct. The constructor arguments are copied into readonly fields, which can't be
 * reassigned, though an object that a field refers to can still change.
 */
namespace Veltra.Framework;

/// <summary>Two to five values that are passed as one.</summary>
public readonly struct VariableBundle<T1, T2>(T1 variable1, T2 variable2)
{
    public readonly T1 Variable1 = variable1;
    public readonly T2 Variable2 = variable2;
}

public readonly struct VariableBundle<T1, T2, T3>(T1 variable1, T2 variable2, T3 variable3)
{
    public readonly T1 Variable1 = variable1;
    public readonly T2 Variable2 = variable2;
    public readonly T3 Variable3 = variable3;
}

public readonly struct VariableBundle<T1, T2, T3, T4>(T1 variable1, T2 variable2, T3 variable3, T4 variable4)
{
    public readonly T1 Variable1 = variable1;
    public readonly T2 Variable2 = variable2;
    public readonly T3 Variable3 = variable3;
    public readonly T4 Variable4 = variable4;
}

/// <summary>
/// A default value skips the constructor and leaves the five fields at their types' defaults.
/// </summary>
public readonly struct VariableBundle<T1, T2, T3, T4, T5>(T1 variable1, T2 variable2, T3 variable3, T4 variable4, T5 variable5)
{
    public readonly T1 Variable1 = variable1;
    public readonly T2 Variable2 = variable2;
    public readonly T3 Variable3 = variable3;
    public readonly T4 Variable4 = variable4;
    public readonly T5 Variable5 = variable5;
}
