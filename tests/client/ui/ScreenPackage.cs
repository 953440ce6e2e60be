/*
 * Packs a small user interface for tests: a canvas, three rows of screens and the prefabs that two
 * of them name. The entries stand in the field's initializer, and the constructor registers the
 * assemblies and packs them before a test reads File.
 */
using System;
using Engine;
using KZ;

namespace Tests;

/// <summary>A package with a canvas, one screen that works and two that don't, and a dictionary each in tables and scripts.</summary>
public sealed class ScreenPackage : IDisposable
{
    /// <summary>
    /// "Boat" differs between script and table, which tells the sources apart, and its table text
    /// has blanks around it. "Blank" has no text, and row 110 names a prefab that isn't here.
    /// </summary>
    readonly TemporaryContent _content = new()
    {
        ["scripts/RequireList.lua"] = "function SDDict_All() return { Boat = { CHS = 'Script boat' } } end",
        ["tables/bundle.txt"] = "tables",
        ["tables/SDDict.txt"] = """{ "Boat": { "CHS": " Paper boat " }, "Blank": {} }""",
        ["tables/SDUIList.txt"] = """
            {
              "10": { "PrefabPath": "Screen.prefab" },
              "11": { "PrefabPath": "Plain.prefab" },
              "110": { "PrefabPath": "Missing.prefab" }
            }
            """,
        ["templates/bundle.txt"] = "ui",
        ["templates/BundleResources/UI/UICanvas.prefab"] = "<Object><Canvas/></Object>",
        ["templates/Screen.prefab"] = """
            <Object active="false"><RectTransform position="5,6,0" scale="2,2,2"/><RecordingScreen/></Object>
            """,
        ["templates/Plain.prefab"] = "<Object/>",
    };

    public ScreenPackage()
    {
        Modules.Add(typeof(UIManager).Assembly, typeof(ScreenPackage).Assembly);
        _content.Pack();
    }

    public string File => _content.Package;

    public void Dispose() => _content.Dispose();
}
