/*
 * Wraps a pooled button: Init looks it up once, then Listen sets the click handler at each
 * placement.
 */
using System;
using Engine;
using Engine.UI;

namespace EmojiText;

/// <summary>The area in which a link is clicked.</summary>
sealed class CacheDummyImage : CacheItem
{
    Button _button = null!;

    protected override string GetPoolPath => "EmojiTextPool/DummyImage";

    public override void Init(SceneObject go)
    {
        base.Init(go);
        _button = go.Get<Button>()!;
    }

    public void Listen(Action click)
    {
        // The area is reused, so an earlier link's handler would otherwise run too.
        _button.Clicked.RemoveAll();
        _button.Clicked.Add(new(click));
    }
}
