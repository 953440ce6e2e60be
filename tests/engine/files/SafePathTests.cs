/*
 * Checks SafePath.Inside, which turns a name into a full path below a root, or into null if the
 * name leads out of it or isn't allowed.
 */
using Engine;
using Xunit;

namespace Tests;

public sealed class SafePathTests
{
    /// <summary>
    /// "../rootless/a" leads to /data/rootless/a, which begins with the root's text and yet isn't
    /// below it.
    /// </summary>
    [Theory]
    [InlineData("a/b.txt", "/data/root/a/b.txt")]
    [InlineData("/a", "/data/root/a")]
    [InlineData("//etc/passwd", "/data/root/etc/passwd")]
    [InlineData("a/../b", "/data/root/b")]
    [InlineData("..a/...", "/data/root/..a/...")]
    [InlineData("", "/data/root/")]
    [InlineData("..", null)]
    [InlineData("../rootless/a", null)]
    [InlineData("a/../../other", null)]
    [InlineData("/../../etc/passwd", null)]
    [InlineData("a\\..\\..\\b", null)]
    [InlineData("a\0.txt", null)]
    [InlineData("notes~", "/data/root/notes~")]
    [InlineData("notes" + WholeFile.HalfWritten, null)]
    [InlineData("notes" + WholeFile.HalfWritten + "/a", null)]
    public void NamesStayBelowTheRoot(string relative, string? expected)
    {
        Assert.Equal(expected, SafePath.Inside("/data/root", relative));
        // The same root, spelt with ".." and a closing slash, must give the same result.
        Assert.Equal(expected, SafePath.Inside("/data/other/../root/", relative));
    }

    [Fact]
    public void RootOfTheFileSystemHoldsEverything() => Assert.Equal("/a", SafePath.Inside("/", "/a"));
}
