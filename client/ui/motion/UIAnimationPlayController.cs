using System.Linq;
using Engine;

namespace KZ;

/// <summary>Plays the clips of the <see cref="ClipPlayer"/> beside it by their number.</summary>
public sealed class UIAnimationPlayController : ScriptComponent
{
    ClipPlayer? _ani;
    string[] _lStateName = [];

    /// <summary>False when there is no such clip.</summary>
    /// <param name="index">From 0, in the player's order.</param>
    public bool Play(int index)
    {
        if (!_ani || index < 0 || index >= _lStateName.Length) return false;
        _ani.Play(_lStateName[index]);
        return true;
    }

    public bool IsPlaying() => _ani && _ani.IsPlaying;

    protected override void CreateStep()
    {
        _ani = Get<ClipPlayer>();
        if (_ani) _lStateName = [.. _ani.States.Select(state => state.Name)];
    }
}
