using System;
using System.Collections;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Engine.UI;
using Nimbo;

namespace KZ;

/// <summary>
/// Shows pictures from the web. Each address is fetched once and then kept in the folder "Pictures". When there is no picture
/// to show, the image stays as it is and the callback isn't called.
/// </summary>
public sealed class DownLoadSpriteHelper : ScriptComponent
{
    /// <summary>A letter can take three of the 255 bytes that a file's name may have.</summary>
    const int LongestStem = 64;

    static readonly Vector2 s_middle = new(0.5f, 0.5f);

    static string CacheFolder => Path.GetFullPath(Utils.GetRootPath() + "Pictures");

    public void DownloadSprite(string spUrl, Image image, Action? callback)
    {
        var path = Path.Join(CacheFolder, CacheName(spUrl));
        var isCached = File.Exists(path);
        Log.Line($"--------filePath------  {path}  {isCached}");
        if (isCached && Read(path) is var texture && texture) Show(texture, s_middle, image, callback);
        else Run(LoadImg(spUrl, path, image, callback));
    }

    /// <param name="filePath">Of a PNG or JPEG file in the persistent folder: in full, or from there on.</param>
    public void LoadByIO(string filePath, Image image, Action? callback)
    {
        var root = Utils.GetRootPath();
        if (OutsideName.FileIn(root, OutsideName.From(root, filePath)) is { } path && Read(path) is var texture && texture)
            Show(texture, s_middle, image, callback);
    }

    /// <summary>The hash tells addresses apart. The rest is for people and stands in the log, so it leaves out the query.</summary>
    static string CacheName(string url)
    {
        var stem = Uri.UnescapeDataString(Http.Shown(url)).Where(static c => char.IsLetter(c) || char.IsAsciiDigit(c) || c == '_');
        return $"{string.Concat(stem.Take(LongestStem))}_{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(url)), 0, 16)}";
    }

    static IEnumerator LoadImg(string url, string filePath, Image image, Action? callback)
    {
        var picture = new TextureHandler();
        using var request = new WebRequest(url, picture) { SilenceTimeout = NimboHttpRequester.DEFAULT_TIMEOUT };
        yield return request.Send();
        if (!picture.Texture) yield break;
        OnDisk(filePath, () => WholeFile.Write(filePath, picture.Texture.EncodePng()));
        Show(picture.Texture, default, image, callback);
    }

    /// <summary>None when the file is no picture; one of the cache is deleted then, so that it is fetched again.</summary>
    static Texture2D? Read(string path)
    {
        byte[]? bytes = null;
        OnDisk(path, () => bytes = File.ReadAllBytes(path));
        if (bytes is null) return null;
        var texture = new Texture2D(2, 2, mipMaps: false);
        if (texture.LoadPicture(bytes)) return texture;
        SceneObject.DestroyNow(texture);
        Log.Warning($"{path} is no picture that can be shown");
        if (Path.GetDirectoryName(path) == CacheFolder) OnDisk(path, () => Disk.Current.Delete(path));
        return null;
    }

    static void Show(Texture2D texture, Vector2 pivot, Image image, Action? callback)
    {
        // Its screen may have been closed while the picture was on its way.
        if (!image)
        {
            SceneObject.DestroyNow(texture);
            return;
        }
        image.Sprite = new(texture, new(0, 0, texture.Width, texture.Height), pivot);
        callback?.Invoke();
    }

    /// <summary>A cache that doesn't work must not keep a picture from being fetched and shown.</summary>
    static void OnDisk(string path, Action access)
    {
        try { access(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"{path}: {e.Message}"); }
    }
}
