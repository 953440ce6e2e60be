using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

/// <summary>The director sees one unit in each pixel: white scenery that covers the left half, and a red actor in front of its edge.</summary>
public sealed class ScreenBlurTests() : RenderedGame(64, 32)
{
    ScreenBlurHelper _scenery = null!, _actor = null!;

    void Build(float size = 32)
    {
        ResourcesLoad.LoadInstantiate("BundleResources/ScenePrefab/BlurObject.prefab");
        Stage.Look(size);
        KZCameraManager.InitCamera();
        _scenery = Stage.Sprite(Color.White, -100, -100, 100, 200, 20).Object.Add<ScreenBlurHelper>();
        _actor = Stage.Sprite(Color.Red, -4, -4, 8, 8).Object.Add<ScreenBlurHelper>();
        _actor.isOmitBlur = true;
    }

    static void Blur(bool isOn)
    {
        ScreenBlurContainer.DoSetBlur(isOn);
        ScreenBlurContainer.SyncBackCamera();
    }

    /// <summary>One row of the screen, as digits from 0, black, to 9, white; r is the actor.</summary>
    string Row(int y)
    {
        Game.Step();
        return string.Concat(Screen.Capture().Skip(y * Screen.Width).Take(Screen.Width).Select(p => p is { r: > 250, g: 0 } ? "r" : $"{p.g * 9 / 255}"));
    }
}
