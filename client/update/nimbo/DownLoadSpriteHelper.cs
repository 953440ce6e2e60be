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
/// Shows pictures from the web. Each address is downloaded once and cached in the folder "Pictures". When there is no picture to show,
/// the image stays as it is and the callback isn't called.
/// </summary>
public sealed class DownLoadSpriteHelper : ScriptComponent
{
    /// <summary>Keeps a file name within 255 bytes: a letter can take three bytes in UTF-8.</summary>
    const int LongestStem = 64;

    static readonly Vector2 s_middle = new(0.5f, 0.5f);

    static string CacheFolder => Path.GetFullPath(Utils.GetRootPath() + "Pictures");

    public void DownloadSprite(string spUrl, Image image, Action? callback)
    {
        var path = Path.Join(CacheFolder, CacheName(spUrl));
        var isCached = File.Exists(path);
        Log.Line($"--------filePath------  {path}  {isCached}");
        var texture = isCached ? Read(path) : null;
        if (texture) Show(texture, s_middle, image, callback);
        else Run(LoadImg(spUrl, path, image, callback));
    }

    /// <param name="filePath">A PNG or JPEG file in the persistent folder, as a full or a relative path.</param>
    public void LoadByIO(string filePath, Image image, Action? callback)
    {
        var root = Utils.GetRootPath();
        if (OutsideName.FileIn(root, OutsideName.From(root, filePath)) is not { } path) return;
        var texture = Read(path);
        if (texture) Show(texture, s_middle, image, callback);
    }

    /// <summary>A readable stem plus the hash of the address. The stem leaves out the query, because the name is logged.</summary>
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

    /// <summary>Null when the file isn't a picture. Such a file is deleted if it is in the cache, so that it is downloaded again.</summary>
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
        // The image's screen may have been closed during the download.
        if (!image)
        {
            SceneObject.DestroyNow(texture);
            return;
        }
        image.Sprite = new(texture, new(0, 0, texture.Width, texture.Height), pivot);
        callback?.Invoke();
    }

    /// <summary>Logs disk errors as warnings: a broken cache must not keep a picture from being downloaded and shown.</summary>
    static void OnDisk(string path, Action access)
    {
        try { access(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"{path}: {e.Message}"); }
    }
}
