namespace KZ;

/// <summary>The values that a clip gets.</summary>
public sealed class KZReelClipConfigData
{
    public string? EventConfigID { get; set; }

    /// <summary>Names the kind of clip, and with it the form of <see cref="Initialize"/>.</summary>
    public string? Type { get; set; }

    public string? Initialize { get; set; }

    /// <summary>0: a straight line from 0 to 1. Any other value: <see cref="Curve"/>.</summary>
    public int CurveType { get; set; }

    /// <summary>The path of a template with a curve.</summary>
    public string? Curve { get; set; }

    /// <summary>Start and end of a second movement, as shares of the clip's length. The next three are its vector and curve.</summary>
    public string? SecondEvent { get; set; }

    public string? SecondInitialize { get; set; }
    public int SecondCurveType { get; set; }
    public string? SecondCurve { get; set; }

    public void SetData(SDReelClipConfig row)
    {
        EventConfigID = row.EventConfigID;
        Type = row.Type;
        Initialize = row.Initialize;
        CurveType = row.CurveType;
        Curve = row.Curve;
        SecondEvent = row.SecondEvent;
        SecondInitialize = row.SecondInitialize;
        SecondCurveType = row.SecondCurveType;
        SecondCurve = row.SecondCurve;
    }
}
