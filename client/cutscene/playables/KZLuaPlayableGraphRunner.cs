using Engine;

namespace KZ;

/// <summary>Advances the cross-fade of the <see cref="KZLuaPlayableGraph"/> that is bound to its object.</summary>
public sealed class KZLuaPlayableGraphRunner : ScriptComponent
{
    [NotSaved] public KZLuaPlayableGraph? luaGraph;

    protected override void FrameStep() => luaGraph?.OnUpdate(AppHelper.deltaTime);
}
