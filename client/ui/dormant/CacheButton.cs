using Engine;
using Engine.UI;

namespace EmojiText;

/// <summary>A picture in a chat message that can be clicked. Not used: no tag makes one.</summary>
sealed class CacheButton : CacheItem
{
    public Image Image { get; private set; } = null!;
    public Button Button { get; private set; } = null!;

    protected override string GetPoolPath => "EmojiTextPool/Button";

    public override void Init(SceneObject go)
    {
        base.Init(go);
        Image = go.Get<Image>()!;
        Button = go.Get<Button>()!;
    }
}
