using System.Collections;
using Engine;

namespace Veltra.Framework;

/// <summary>Plays an icon of the <see cref="SpriteTable"/> on the image beside it.</summary>
public sealed class ConfigSpriteAnim : SpriteAnim
{
    const int None = -1;

    /// <summary>The icon that plays, and the one that is still to be loaded.</summary>
    int _animID = None, _nextID = None;

    Routine? _load;

    /// <summary>
    /// Loads one picture in each frame and then plays. Until then the image is disabled; with an unknown id it stays so. Another id
    /// replaces the one that is loading.
    /// </summary>
    [Message]
    public void PlayByCfg(int animID)
    {
        if (animID != (_nextID == None ? _animID : _nextID))
        {
            _nextID = animID;
            if (ActiveAndEnabled)
            {
                StartLoad();
                return;
            }
        }
        Enabled = true;
    }

    /// <summary>Ends the animation, also one that is still loading, so that the image can show a still sprite.</summary>
    public void ShowStill()
    {
        Stop(_load);
        _nextID = None;
        Enabled = false;
        if (Image) Image.Enabled = true;
    }

    /// <summary>Loads again what was still loading when the object was deactivated, since that has ended the routine.</summary>
    protected override void EnableStep()
    {
        if (_nextID == None) base.EnableStep();
        else StartLoad();
    }

    protected override void DisableStep() => _animID = None;

    void StartLoad()
    {
        Stop(_load);
        _load = Run(Load(_nextID));
    }

    IEnumerator Load(int animID)
    {
        Pause();
        if (Image) Image.Enabled = false;
        SpriteTable.Init();
        if (SpriteTable.GetItem(animID) is not { } item)
        {
            _nextID = None;
            Enabled = false;
            yield break;
        }
        if (item._spriteList is { } names)
        {
            AllSprites = new Sprite?[names.Length];
            for (var i = 0; i < names.Length; i++)
            {
                AllSprites[i] = Resources.Load<Sprite>($"icons/{names[i]}");
                yield return null;
            }
        }
        time = item._time;
        isLoop = item._isLoop;
        autoPlay = item._autoPlay;
        _nextID = None;
        _animID = animID;
        if (Image) Image.Enabled = true;
        Rewind();
        if (autoPlay) Play();
    }
}
