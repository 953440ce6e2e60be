using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework;

/// <summary>Burns away the images that are drawn with its materials, from the start marker to the end marker.</summary>
public sealed class BurnEffect : ScriptComponent
{
    const float Burnt = 1.01f;

    static readonly PropertyId _id = "_DissolveFactor";
    static readonly PropertyId s_maxLengthX = "_MaxLength_X", s_maxLengthY = "_MaxLength_Y", s_minPosX = "_MinPosX", s_minPosY = "_MinPosY";
    static readonly PropertyId s_mainTexFactor = "_MainTexFactor", s_edgeTexFactor = "_EdgeTexFactor", s_edgeWidth = "_EdgeWidth";
    static readonly PropertyId s_highLightWidth = "_HighLightWidth", s_edgeRoughness = "_EdgeRoughness";

    /// <summary>From 0, whole, to 1.01, burnt.</summary>
    public float dissolvefactor;

    /// <summary>Seconds in which <see cref="dissolvefactor"/> rises by 1 while it burns.</summary>
    public float delay = 2;

    /// <summary>For the scripts' own use.</summary>
    public int burnmode;

    public bool burn;

    /// <summary>Scripts set <see cref="dissolvefactor"/>. If this and <see cref="burn"/> are off, it stays 0.</summary>
    public bool manual = true;

    /// <summary>How bright the image is beside the edge, and how much of the edge's colour covers it.</summary>
    public float mainTexFactor = 0.8f, edgeTexFactor = 0.6f;

    /// <summary>The widths of the glowing edge and of the singed part behind it, as shares of the way between the markers.</summary>
    public float edgeWidth = 0.04f, highLightWidth = 0.2f;

    public float edgeRoughness = 0.3f;

    /// <summary>What the materials were made with.</summary>
    public Shader? shader;

    public Texture? edgeTex, noiseTex;

    /// <summary>The fire goes from the lower left corner of the first to that of the second. Where they are is looked up once, at the start.</summary>
    public Image? start_spot, end_spot;

    public List<Material?> materialList = [];

    protected override void StartStep()
    {
        if (!shader) Log.Error("shader is null");
        var region = FindRegion();
        if (materialList.Exists(static material => !material))
            Log.Error($"'{GOUtil.GetAllPath(Object)}': the list of burning materials has an empty entry");
        foreach (var material in materialList)
        {
            if (!material) continue;
            material.SetFloat(s_maxLengthX, region.width);
            material.SetFloat(s_maxLengthY, region.height);
            material.SetFloat(s_minPosX, region.x);
            material.SetFloat(s_minPosY, region.y);
        }
    }

    protected override void FrameStep()
    {
        if (burn && dissolvefactor <= Burnt) dissolvefactor += delay > 0 ? Time.Delta / delay : Burnt;
        if (dissolvefactor > Burnt) dissolvefactor = Burnt;
        if (!manual && !burn) dissolvefactor = 0;
        foreach (var material in materialList)
        {
            if (!material) continue;
            material.SetFloat(_id, dissolvefactor);
            material.SetFloat(s_mainTexFactor, mainTexFactor);
            material.SetFloat(s_edgeTexFactor, edgeTexFactor);
            material.SetFloat(s_edgeWidth, edgeWidth);
            material.SetFloat(s_highLightWidth, highLightWidth);
            material.SetFloat(s_edgeRoughness, edgeRoughness);
        }
    }

    /// <summary>The room between the markers as shares of the topmost canvas, and all of the canvas if that can't be determined.</summary>
    Rect FindRegion()
    {
        var whole = new Rect(0, 0, 1, 1);
        var canvas = GetAbove<Canvas>(true);
        if (!canvas)
        {
            Log.Error("Canvas can not found!");
            return whole;
        }
        if (!start_spot || !end_spot)
        {
            Log.Error($"'{GOUtil.GetAllPath(Object)}': the burn effect has no {(start_spot ? "end" : "start")} marker, so it burns the whole picture");
            return whole;
        }
        // Layout groups may not have placed new markers yet.
        Canvas.ForceUpdate();
        var screen = canvas.Root.RectTransform;
        var start = ShareOf(screen, start_spot);
        var end = ShareOf(screen, end_spot);
        return new(start.x, start.y, MathF.Abs(start.x - end.x), MathF.Abs(start.y - end.y));
    }

    /// <summary>The lower left corner of a marker.</summary>
    static Vector2 ShareOf(RectTransform screen, Image marker)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        marker.RectTransform.GetWorldCorners(corners);
        var place = (Vector2)screen.ToLocalPoint(corners[0]) - screen.Rect.Position;
        return new(place.x / screen.Rect.width, place.y / screen.Rect.height);
    }
}
