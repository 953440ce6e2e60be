using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace EmojiUI;

/// <summary>Draws the pictures of labels out of the atlases that it was given.</summary>
interface IEmojiRender : IDisposable
{
    EmojiRenderType renderType { get; }

    /// <summary>Frames of moving pictures per second.</summary>
    float Speed { get; set; }

    List<InlineText> GetAllRenders();
    List<SpriteAsset> GetAllRenderAtlas();

    /// <summary>The texture of which a graphic takes its pictures.</summary>
    Texture? getRenderTexture(Graphic graphic);

    bool isRendingAtlas(SpriteAsset asset);
    void PrepareAtlas(SpriteAsset asset);

    /// <summary>Draws a label's pictures from now on. False when it does so already.</summary>
    bool TryRendering(InlineText text);
    void DisRendering(InlineText text);

    /// <summary>Forgets all labels and atlases.</summary>
    void Clear();

    /// <summary>Forgets a graphic that is being destroyed.</summary>
    void Release(Graphic graphic);

    void FillMesh(Graphic graphic, MeshBuilder mesh);

    void LateStep();
}
