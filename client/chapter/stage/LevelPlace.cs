using Engine;

namespace KZ;

/// <summary>
/// The root of what a floor of a level shows. When the hero leaves the floor, its sprites free their memory on the device. They return
/// with her.
/// </summary>
public sealed class LevelPlace : ScriptComponent
{
    /// <summary>From 1 on.</summary>
    public int floor;

    bool _isShown;

    /// <summary>The camera has followed the hero by now. Earlier, the place that she leaves would be drawn once more.</summary>
    protected override void LateStep()
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero || hero.curFloor == floor == _isShown) return;
        _isShown = !_isShown;
        foreach (var renderer in Object.GetAllBelow<SpriteRenderer>(inactive: true))
        {
            if (!renderer.Sprite || renderer.Sprite.Texture is not Texture2D picture || !picture) continue;
            if (_isShown) picture.Prefetch();
            else picture.Evict();
        }
    }
}
