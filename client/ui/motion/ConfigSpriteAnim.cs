using System.Collections;
using Engine;

namespace Veltra.Framework;

/// <summary>Plays an icon of the <see cref="SpriteTable"/> on the image beside it.</summary>
public sealed class ConfigSpriteAnim : SpriteAnim
{
    const int None = -1;

    int _animID = None;
    int _loadingID = None;
    Routine? _load;

    bool IsLoading => _load is { IsRunning: true };

    /// <summary>
    /// Loads one picture in each frame and then plays. Until then the image is disabled; with an unknown id it stays so. Another id
    /// replaces the one that is loading.
    /// </summary>
    [Message]
    public void PlayByCfg(int animID)
    {
        if (IsLoading && animID == _loadingID) return;
        if (!IsLoading && animID == _animID)
        {
            Enabled = true;
            return;
        }
        Stop(_load);
        _loadingID = animID;
        _load = Run(Load(animID));
    }

    /// <summary>Ends the animation, also one that is still loading, and leaves the image to whoever gives it a sprite.</summary>
    public void ShowStill()
    {
        Stop(_load);
        Enabled = false;
        if (Image) Image.Enabled = true;
    }

    protected override void DisableStep() => _animID = None;

    IEnumerator Load(int animID)
    {
        Enabled = false;
        if (Image) Image.Enabled = false;
        SpriteTable.Init();
        if (SpriteTable.GetItem(animID) is not { } item) yield break;
        time = item._time;
        isLoop = item._isLoop;
        autoPlay = item._autoPlay;
        if (item._spriteList is { } names)
        {
            AllSprites = new Sprite?[names.Length];
            for (var i = 0; i < names.Length; i++)
            {
                AllSprites[i] = Resources.Load<Sprite>($"icons/{names[i]}");
                yield return null;
            }
        }
        Enabled = true;
        if (Image) Image.Enabled = true;
        _animID = animID;
    }
}
