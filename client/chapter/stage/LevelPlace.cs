using Engine;

namespace KZ;

/// <summary>The root of what a floor of a level shows. Its sprites are on the device only while the hero is on that floor.</summary>
public sealed class LevelPlace : ScriptComponent
{
    /// <summary>From 1 on.</summary>
    public int floor;

    /// <summary>Null until there is a hero: a new scene has brought the pictures of all places in which a camera sees something.</summary>
    bool? _isShown;

    /// <summary>The camera has followed the hero by now. Earlier, the place that she leaves would be drawn once more.</summary>
    protected override void LateStep()
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero) return;
        bool isShown = hero.curFloor == floor;
        if (isShown == _isShown) return;
        _isShown = isShown;
        foreach (var renderer in Object.GetAllBelow<SpriteRenderer>(inactive: true))
        {
            if (!renderer.Sprite || renderer.Sprite.Texture is not Texture2D picture || !picture) continue;
            if (isShown) picture.Prefetch();
            else picture.Evict();
        }
    }
}
