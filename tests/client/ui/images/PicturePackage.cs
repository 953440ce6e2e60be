using System;
using Engine;
using KZ;
using Tests.engine.graphics;

namespace Tests.client.ui.images;

/// <summary>A package with sprites of different widths, which are named after what they show, and the tables of a bag's items.</summary>
public sealed class PicturePackage : IDisposable
{
    readonly TemporaryContent _content = new()
    {
        ["templates/bundle.txt"] = "templates",
        ["templates/Words.txt"] = "no picture",
        ["templates/Option.prefab"] = "<Object><RectTransform/><Object name='Title' active='false'><Label/></Object></Object>",
        ["tables/bundle.txt"] = "tables",
        ["tables/SDEquip.txt"] = """{ "1": { "ID": 1, "Starrank": 3, "Icon": "Pictures/Oar" }, "2": { "ID": 2, "Icon": "0" } }""",
        ["tables/SDItemProps.txt"] = """{ "1": { "ID": 1, "Icon": "Pictures/Boat" } }""",
        ["art/bundle.txt"] = "pictures_*",
    };

    public PicturePackage()
    {
        string[] pictures =
        [
            "Pictures/Boat", "Pictures/Oar", "BundleResources/UI/EquipIcon/equip_default", "BundleResources/UI/Prop/prop_default",
            "BundleResources/UI/Prop/rune_default",
        ];
        for (var i = 0; i < pictures.Length; i++)
            _content.Write($"art/{pictures[i]}.png", Pixels.Picture(i + 1, new Color32[i + 1]).EncodePng());
        _content.Pack();
    }

    internal ScriptGame Start()
    {
        var game = new ScriptGame(_content.Package);
        KZAssetManager.getInstance.Init();
        new SceneObject("Tables").Add<StaticDataManager>();
        return game.Start();
    }

    public void Dispose() => _content.Dispose();
}
