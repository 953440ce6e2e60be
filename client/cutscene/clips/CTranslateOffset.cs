using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor by an offset, and by a second one during a part of the clip.</summary>
public sealed class CTranslateOffset : CurveClip
{
    public Vector3 offsetPosition;

    /// <summary>Whether there is a second offset. It acts from one share of the clip's length to another.</summary>
    public bool hasTwo;

    public float startPercent, endPercent = 1;
    public Vector3 offset2Positon;
    public Curve? curve2;

    Vector3 _offsetPosition, _offset2Position, originalPos;
    float _fStart, _length2;

    public override string info =>
        hasTwo ? $"C-TranslateOffset-{offsetPosition} 2:{offset2Positon}" : $"C-TranslateOffset\n{offsetPosition}";

    protected override void Begin(Transform body)
    {
        originalPos = body.Position;
        _offsetPosition = GetFlipVector(offsetPosition);
        _offset2Position = GetFlipVector(offset2Positon);
        _fStart = startPercent * length;
        _length2 = (endPercent - startPercent) * length;
    }

    protected override void Move(Transform body, float time)
    {
        var place = originalPos + Factor(time) * _offsetPosition;
        // After the second offset's end its curve is still read, past the last key.
        if (hasTwo && curve2 is not null && time > _fStart && _length2 > 0)
            place += curve2.Evaluate((time - _fStart) / _length2) * _offset2Position;
        body.Position = ReelUtils.ClipPrecision(place);
    }

    protected override void Undo(Transform body) => body.Position = originalPos;
}
