/*
 * Checks how DownLoadSpriteHelper gets a picture into an Image, from the network, from its cache
 * folder or from a file that a script names. Pictures are told apart by their width, and their
 * source by the pivot: 0 after a download, 0.5 from the cache. Show starts a download and plays
 * until the callback has come, while failures, which do not call back, are awaited by their log
 * line.
 */
using System;
using System.IO;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static Tests.PathServer;

namespace Tests;

public sealed class WebPictureTests : IDisposable
{
    readonly ScriptGame _game = new();
    readonly PathServer _server = new() { File = Png(3) };
    readonly DownLoadSpriteHelper _helper = new SceneObject("Helper").Add<DownLoadSpriteHelper>();
    readonly Image _image = new SceneObject("Image").Add<Image>();
    int _calls;

    public void Dispose()
    {
        // First of all, because a test may have left a disk that refuses changes.
        Disk.Current = new();
        _game.Dispose();
        _server.Dispose();
    }

    static string[] Cached => Directory.Exists(Folder) ? Directory.GetFiles(Folder) : [];
    static string Folder => Utils.GetRootPath() + "Pictures";

    /// <summary>
    /// 200 such characters are 600 bytes in UTF-8, too long for a file name on common systems, so
    /// the cache cannot use the address as it is. The two queries differ only in "=", which a name
    /// with characters left out would lose. Three calls make two requests, and the query must not
    /// get into the log.
    /// </summary>
    [Fact]
    public void An_address_is_fetched_once_and_shares_its_picture_with_no_other()
    {
        var path = "file/" + new string('灯', 200);
        Assert.Equal((3, 0), Show(path + "?page=secret"));
        _server.File = Png(5);
        Assert.Equal((5, 0), Show(path + "?pagesecret"));
        Assert.Equal((3, 0.5f), Show(path + "?page=secret"));

        Assert.Equal(2, _server.Asked.Length);
        Assert.DoesNotContain(_game.Game.Log, line => line.Text.Contains("secret"));
    }

    [Fact]
    public void A_damaged_picture_in_the_cache_is_fetched_again()
    {
        Show("file");
        // 40 bytes are too few for the picture to be read. The second call below must then find
        // the new one in the cache.
        File.WriteAllBytes(Cached[0], Png(3)[..40]);
        _server.File = Png(5);

        Assert.Equal((5, 0), Show("file"));
        Assert.Equal((5, 0.5f), Show("file"));
    }

    [Theory]
    [InlineData("gone")]
    [InlineData("text/no picture")]
    [InlineData("held/for ever", 31)]
    public void A_failure_leaves_all_as_it_was(string path, int silentSeconds = 0)
    {
        _helper.DownloadSprite(_server[path], _image, () => _calls++);
        Http.TrustsFrames = true;
        // Plays 31 seconds for the request that is held open, so that waiting for an answer turns
        // into a failure.
        _game.Game.Step(silentSeconds, 1);
        PlayUntil(() => _game.Game.Log.Exists(line => line.Text.Contains(_server[""])));

        Assert.Equal((false, 0), (_image.Sprite != null, _calls));
        Assert.Empty(Cached);
    }

    [Fact]
    public void A_picture_that_cannot_be_kept_is_shown_all_the_same()
    {
        Disk.Current = new StoppedDisk(2);

        Assert.Equal((3, 0), Show("file"));
        // Only a half-written file, marked by "~", may remain, as any other would be taken for a
        // cached picture.
        Assert.DoesNotContain(Cached, file => !file.EndsWith('~'));
    }

    [Fact]
    public void A_picture_for_an_image_that_is_gone_is_only_kept()
    {
        _helper.DownloadSprite(_server["file"], _image, () => _calls++);
        // The image goes while its request is under way, so the callback must not come and the
        // cache is the only sign of the end.
        SceneObject.DestroyNow(_image);

        PlayUntil(() => Cached.Length == 1);

        Assert.Equal(0, _calls);
        Assert.Empty(_game.Errors);
    }

    /// <summary>
    /// Relative names start at the persistent folder, and a path that leaves it is not shown. An
    /// unreadable file is deleted only in the cache folder, where it can be fetched again.
    /// </summary>
    [Theory]
    [InlineData("KZ.Utils.GetRootPath() .. 'own'", "own", true, true, true)]
    [InlineData("'own'", "own", true, true, true)]
    [InlineData("'../outside'", "../outside", true, false, true)]
    [InlineData("KZ.Utils.GetRootPath() .. '../outside'", "../outside", true, false, true)]
    [InlineData("'own'", "own", false, false, true)]
    [InlineData("'Pictures/own'", "Pictures/own", false, false, false)]
    public void Scripts_show_files_of_the_persistent_folder_only_and_lose_none_but_the_cached(
        string name, string file, bool isPicture, bool isShown, bool stays)
    {
        // From here on, file is the full path, which is checked again at the end.
        WholeFile.Write(file = Utils.GetRootPath() + file, isPicture ? Png(3) : [1, 2, 3]);

        var answer = _game.Start().Eval($"""
            local image, called = Engine.SceneObject.Find("Image"):Get(Engine.UI.Image), false
            Engine.SceneObject.Find("Helper"):Get(KZ.DownLoadSpriteHelper):LoadByIO({name}, image, function() called = true end)
            return called, image.Sprite ~= nil
            """);

        Assert.Equal((isShown ? "true, true" : "false, false", stays), (answer, File.Exists(file)));
    }

    static byte[] Png(int width) => new Texture2D(width, 2).EncodePng();

    (float Width, float Pivot) Show(string path)
    {
        // Compared with the count before, since one test may call this several times.
        var before = _calls;
        _helper.DownloadSprite(_server[path], _image, () => _calls++);
        PlayUntil(() => _calls > before);
        return (_image.Sprite!.Rect.width, _image.Sprite.Pivot.x);
    }
}
