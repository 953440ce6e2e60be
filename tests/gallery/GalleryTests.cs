/*
 * Makes one test case of each GalleryStep element in the gallery scenes and asks the shared walk,
 * which has played them all in its constructor, for the faults noted under that scene and step.
 */
using System.IO;
using System.Linq;
using System.Xml.Linq;
using Xunit;

namespace Tests.gallery;

/// <summary>Checks every step of every gallery by the probes that its scene defines.</summary>
public class GalleryTests(GalleryWalk walk) : IClassFixture<GalleryWalk>
{
    public static TheoryData<string, string> Steps
    {
        get
        {
            var steps = new TheoryData<string, string>();
            // Sorted, because GetFiles promises no order. The parent's name must equal the step's
            // name in the running gallery, since both form the key of the lookup.
            foreach (var file in Directory.GetFiles(Path.Combine(SamplePackage.Source, "scenes/gallery"), "*.scene").Order())
                foreach (var step in XDocument.Load(file).Descendants("GalleryStep"))
                    steps.Add(Path.GetFileNameWithoutExtension(file), step.Parent!.Attribute("name")!.Value);
            return steps;
        }
    }

    [Theory]
    [MemberData(nameof(Steps))]
    public void ShowsBothSettings(string scene, string step)
    {
        var faults = walk.FaultsOf(scene, step);
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }
}
