using Engine;

namespace KZ;

/// <summary>The main camera and its picture effects in a snapshot.</summary>
public sealed class KZSnapshotCamera
{
    /// <summary>Relative to the battle's entrance.</summary>
    public Vector3 position, eulerAngles;

    public Color color;
    public float orthographicSize;
    public bool depthOfFieldEnable, bloomEnable, colorGradingEnable, chromaticAberrationEnable, vignetteEnable;
    public DepthOfField? depthOfField;
    public Bloom? bloom;
    public ColorGrading? colorGrading;
    public ChromaticAberration? chromaticAberration;
    public Vignette? vignette;
}
