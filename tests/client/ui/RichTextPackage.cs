/*
 * Packs one content package for chat labels in which the names red and blue occur in several
 * places: as loose icons in two folders and as tags in two sprite assets. The field's initializer
 * holds the text entries, the constructor adds the pictures as PNG and packs, and from then on
 * File names the package that a test opens.
 */
using System;
using Engine;
using Tests.engine.graphics;

namespace Tests;

/// <summary>A red and a blue square in each place from which a rich label takes its pictures, and the parts of a chat label.</summary>
public sealed class RichTextPackage : IDisposable
{
    /// <summary>
    /// Red spans u from 0 to 0.5 and Blue from 0.5 to 1, the halves of Squares.png, which the
    /// constructor paints with red first and blue second.
    /// </summary>
    const string Red = "<i><uv><i>0,1</i><i>0.5,1</i><i>0.5,0</i><i>0,0</i></uv></i>";
    const string Blue = "<i><uv><i>0.5,1</i><i>1,1</i><i>1,0</i><i>0.5,0</i></uv></i>";

    /// <summary>
    /// The tag "red" shows the Blue half in Masks, so its colour tells which asset was used.
    /// "blink" has two groups, blue and then red.
    /// </summary>
    readonly TemporaryContent _content = new()
    {
        ["art/bundle.txt"] = "chat",
        ["art/Resources/Squares.png.txt"] = "filter = Point",
        ["templates/bundle.txt"] = "chat",
        ["templates/BundleResources/UI/Prefabs/Chat/Cell/Image.prefab"] = """<Object><Image catchesPointer="false"/></Object>""",
        ["templates/BundleResources/UI/Prefabs/Chat/Cell/HyperlinkImage.prefab"] = "<Object><DummyImage/><Button/></Object>",
        ["templates/Resources/Squares.asset"] = $"""
            <SpriteAsset AssetName="Squares" texSource="Resources/Squares.png">
              <listSpriteGroup>
                <i tag="red" size="20"><spritegroups>{Red}</spritegroups></i>
                <i tag="blue" size="20"><spritegroups>{Blue}</spritegroups></i>
                <i tag="blink" size="20"><spritegroups>{Blue}{Red}</spritegroups></i>
              </listSpriteGroup>
            </SpriteAsset>
            """,
        ["templates/Resources/Masks.asset"] = $"""
            <SpriteAsset AssetName="Masks" ID="1" texSource="Resources/Squares.png">
              <listSpriteGroup><i tag="red" size="20"><spritegroups>{Blue}</spritegroups></i></listSpriteGroup>
            </SpriteAsset>
            """,
    };

    public RichTextPackage()
    {
        Modules.Add(typeof(KZ.Logger).Assembly, typeof(RichTextPackage).Assembly);
        Color32 red = new(255, 0, 0), blue = new(0, 0, 255);
        foreach (var folder in new[] { "art/Resources/icons", "art/BundleResources/UI/ChatIcon" })
        {
            _content.Write($"{folder}/red.png", Pixels.Picture(1, red).EncodePng());
            _content.Write($"{folder}/blue.png", Pixels.Picture(1, blue).EncodePng());
        }
        _content.Write("art/Resources/Squares.png", Pixels.Picture(2, red, blue).EncodePng());
        // Packing comes after the last write, so that the pictures are there to be packed.
        _content.Pack();
    }

    public string File => _content.Package;

    public void Dispose() => _content.Dispose();
}
