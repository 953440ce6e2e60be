using Engine;

namespace KZ;

/// <summary>
/// The root of what a floor of a level shows. Its sprites come to the device when the hero reaches the floor before it, and free that memory
/// when she has left.
/// </summary>
public sealed class LevelPlace : ScriptComponent
{
    /// <summary>From 1 on.</summary>
    public int floor;

    bool _isNear;

    /// <summary>The camera has followed the hero by now. Earlier, the place that she leaves would be drawn once more.</summary>
    protected override void LateStep()
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        bool isNear = floor == hero.curFloor || floor == hero.curFloor + 1;
        if (isNear == _isNear) return;
        _isNear = isNear;
        foreach (var renderer in Object.GetAllBelow<SpriteRenderer>(inactive: true))
        {
            if (!renderer.Sprite || renderer.Sprite.Texture is not Texture2D picture || !picture) continue;
            if (isNear) picture.Prefetch();
            else picture.Evict();
        }
    }
}
