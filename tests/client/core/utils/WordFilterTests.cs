/*
 * Checks the word filter in two ways. The first tests go through Utils, which keeps one word list
 * for the running game: SetSensitivedString has to come first, then GetSensitivedString masks a
 * text by that list. The last test asks StringSearch directly and compares it with a plain search
 * on random texts.
 */
using System;
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public class WordFilterTests
{
    /// <summary>
    /// White space is dropped and the case of ASCII letters is ignored: "ABC abd" has 7 characters
    /// and gives 6 stars. É and é, or @ and `, stay different, although their codes lie 32 apart
    /// just as those of A and a do. Stars count UTF-16 units, so 😀 gives two.
    /// </summary>
    [Theory]
    [InlineData("xabcde", "x****e", "abc", "bcd")]
    [InlineData("ABC abd", "******", "abc", "ABD")]
    [InlineData("É@é`", "É@**", "é", "`")]
    [InlineData("\t坏 人好\n", "**好", "坏人")]
    [InlineData("a😀b", "a**b", "😀", "", null)]
    public void Listed_words_are_masked(string text, string expected, params string?[] words)
    {
        using var game = new TestGame();
        Utils.SetSensitivedString(words);
        Assert.Equal(expected, Utils.GetSensitivedString(text));
    }

    [Fact]
    public void Only_the_last_list_of_this_run_counts()
    {
        using (new TestGame())
        {
            Utils.SetSensitivedString(["old"]);
            Utils.SetSensitivedString(["new"]);
            Assert.Equal("old***", Utils.GetSensitivedString("oldnew"));
        }
        using (new TestGame()) Assert.Equal("oldnew", Utils.GetSensitivedString("oldnew"));
    }

    [Fact]
    public void It_masks_what_a_search_for_each_word_finds()
    {
        var random = new Random(1);
        for (int round = 0; round < 500; round++)
        {
            string[] words = [.. Enumerable.Range(0, random.Next(1, 12)).Select(_ => Letters(random.Next(1, 7)))];
            string text = Letters(80);
            char[] expected = text.ToCharArray();
            // Going on by one character finds overlapping hits too: "aa" is found twice in "aaa"
            // and masks all three letters.
            foreach (string word in words)
                for (int at = 0; (at = text.IndexOf(word, at, StringComparison.Ordinal)) >= 0; at++)
                    Array.Fill(expected, '*', at, word.Length);
            Assert.Equal(new string(expected), new StringSearch(words).Mask(text));
        }

        // Few letters, so that words overlap.
        string Letters(int count) => random.GetString("abc", count);
    }
}
