using System;
using Engine;

namespace Tests;

/// <summary>Runs a test's callbacks inside its disable and destroy steps.</summary>
sealed class Parting : ScriptComponent
{
    public Action<Transform>? Disabling, Destroying;

    protected override void DisableStep() => Disabling?.Invoke(Transform);
    protected override void DestroyStep() => Destroying?.Invoke(Transform);
}
