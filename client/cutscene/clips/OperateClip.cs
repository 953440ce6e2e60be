using Engine;

namespace Reel.ActionClips;

/// <summary>Switches or moves parts of an actor once, when it is entered. Nothing is taken back.</summary>
public abstract class OperateClip() : TimedClip(2)
{
    public OperateOpCode opCode;

    /// <summary>The offset of <see cref="OperateOpCode._OPCODE_MOVE"/>, in world space.</summary>
    public Vector3 opOffset;

    [Saved("blendIn")] float _blendIn = 0.8f;
    [Saved("blendOut")] float _blendOut = 0.8f;

    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }

    protected void Operate(Transform node)
    {
        switch (opCode)
        {
            case OperateOpCode._OPCODE_ENABLE: node.Object.SetActive(true); break;
            case OperateOpCode._OPCODE_DISABLE: node.Object.SetActive(false); break;
            case OperateOpCode._OPCODE_MOVE: node.Position += opOffset; break;
        }
    }
}
