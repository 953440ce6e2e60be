using System.IO;
using System.Linq;
using Veltra.Framework;
using Xunit;

namespace Tests;

public class PathUtilTests
{
    [Theory]
    [InlineData("/Home", "/home/a\\b", "a/b")]
    [InlineData("/home/", "/home/a", "a")]
    [InlineData("/home", "/home", "")]
    [InlineData("/home", "/homeshop/a", "/homeshop/a")]
    [InlineData("", "/home/a", "/home/a")]
    public void A_path_is_relative_only_to_a_folder_above_it(string folder, string path, string expected) =>
        Assert.Equal(expected, PathUtil.GetRelativePath(folder, path));

    [Fact]
    public void Files_are_listed_once_though_their_folders_overlap()
    {
        using var folder = new TemporaryFolder();
        string[] files = [folder["a/b/one.txt"], folder["ab/two.txt"], folder["a/other.png"]];
        foreach (string file in files)
        {
            PathUtil.CreateDirectoryRecu(file);
            File.WriteAllText(file, "");
        }
        Assert.Equal(files[..2], PathUtil.GetAllFiles(new[] { "a/b", "a", "a/", "missing", "ab" }.Select(name => folder[name]), "*.txt"));
    }
}
