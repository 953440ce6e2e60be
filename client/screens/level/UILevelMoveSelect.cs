using Engine;

namespace KZ;

/// <summary>Lets the player choose whether the hero can walk back.</summary>
public sealed class UILevelMoveSelect : IUIBase
{
    [Message] public void OnClickFreeMove() => Choose(MoveType.Free);

    [Message] public void OnClickOnewayMove() => Choose(MoveType.OneWay);

    [Message] public void OnClickCancel() => CloseMe();

    void Choose(MoveType type)
    {
        KZCtrlAdaptor.getInstance.heroMoveType = type;
        CloseMe();
    }
}
