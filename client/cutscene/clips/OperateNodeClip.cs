using Engine;
using KZ;

namespace Reel.ActionClips;

/// <summary>Switches, moves or fades the nodes of a group.</summary>
public abstract class OperateNodeClip : OperateClip
{
    /// <summary>A group of nodes, or a single one.</summary>
    public string nodeName = "";

    public FadeMode fadeMode;

    /// <summary>In seconds.</summary>
    public float fadeDuration;

    public override string info => $"OperateChildNode\n{nodeName}";
    public override bool isValid => true;

    /// <summary>The components of that type on the nodes; null without such nodes.</summary>
    protected abstract T[]? FindNodes<T>(SceneObject actor) where T : Component;

    protected override void OnEnter()
    {
        if (!actor) return;
        if (fadeMode == FadeMode.None)
        {
            foreach (var node in FindNodes<Transform>(actor) ?? []) Operate(node);
            return;
        }
        foreach (var node in FindNodes<KZPrefabRenderFadeComponent>(actor) ?? []) Fade(node);
    }

    void Fade(KZPrefabRenderFadeComponent node)
    {
        switch (opCode, fadeMode)
        {
            case (OperateOpCode._OPCODE_NONE or OperateOpCode._OPCODE_ENABLE, FadeMode.Reset):
                node.ResetDisplay();
                break;
            case (OperateOpCode._OPCODE_NONE or OperateOpCode._OPCODE_DISABLE, FadeMode.Default):
                node.StartFade(RenderFadeMode.Default, fadeDuration);
                break;
            default:
                ReelLogger.LogError("OperateChildNode OpCode and FadeMode config conflict.", this);
                break;
        }
    }
}
