using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

public static partial class ResourcesLoad
{
    const string BuiltIn = "Assets/Resources/";

    static readonly string[] s_knownExtensions =
        [".prefab", ".asset", ".mat", ".wav", ".txt", ".mp3", ".mp4", ".png", ".anim", ".exr", ".tga"];
    static readonly string[] s_pictures = [".png", ".tga", ".exr"];
    static readonly string[] s_templates = [".prefab", ".txt"];
    static readonly string[] s_others = [".asset", ".txt"];

    /// <summary>The allowed extensions by exact asset type. A path that has none of them gets the first appended.</summary>
    static readonly Dictionary<Type, string[]> s_extensions = new()
    {
        [typeof(Material)] = [".mat"],
        [typeof(VideoClip)] = [".mp4"],
        [typeof(Sprite)] = s_pictures,
        [typeof(Texture)] = s_pictures,
        [typeof(Texture2D)] = s_pictures,
        [typeof(ClipPlayer)] = [".anim"],
        [typeof(AnimationClip)] = [".anim"],
        [typeof(SceneObject)] = s_templates,
        [typeof(EngineObject)] = s_templates,
    };

    /// <summary>The path from "Assets/" on, with an extension that suits the type.</summary>
    public static string GetAssetFullPath(string path, Type type)
    {
        var full = KZAssetManager.WithRoot(path).Replace(BuiltIn, "Assets/ProjectRes/");
        var extensions = s_extensions.GetValueOrDefault(type, s_others);
        return Array.Exists(extensions, extension => full.EndsWith(extension, StringComparison.Ordinal)) ? full : full + extensions[0];
    }

    /// <summary>The path by which the asset map knows an asset: from "Assets/" on, without an extension.</summary>
    public static string GetMappedPath(string path) => KZAssetManager._GetAssetFullPathWithoutExtension(_TrimPathExt(path));

    /// <summary>Whether the asset map has the path. If not, <see cref="AsyncLoad"/> logs that and never calls back.</summary>
    internal static bool IsMapped(string? path) => KZAssetBundleUtils.TryGetAssetBundleName(GetMappedPath(path ?? ""), out _, out _);

    static Type TypeBySuffix(string? path) => path.AsSpan().EndsWith(".prefab") ? typeof(SceneObject) : typeof(EngineObject);

    /// <summary>Removes the known extensions anywhere in the path, even from a folder's name.</summary>
    static string _TrimPathExt(string? path)
    {
        path ??= "";
        foreach (var extension in s_knownExtensions) path = path.Replace(extension, "");
        return path;
    }

    /// <summary>The path below the folder of the built-in assets.</summary>
    static string ThinPath(string path)
    {
        var thin = _TrimPathExt(Without("Assets/", Without(BuiltIn, path)));
        return thin.StartsWith("Resources/", StringComparison.Ordinal) ? thin.Replace("Resources/", "") : thin;

        static string Without(string start, string path) => path.StartsWith(start, StringComparison.Ordinal) ? path[start.Length..] : path;
    }
}
