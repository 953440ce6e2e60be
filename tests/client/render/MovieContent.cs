using System;
using System.IO;
using Tests.engine.video;

namespace Tests.client.render;

/// <summary>A game with the one-second <see cref="SampleMovie"/> as "Intro" in the movie bundle and in the package.</summary>
public sealed class MovieContent : IDisposable
{
    readonly TemporaryContent _content = new() { ["art/bundle.txt"] = "_movie_bundle" };

    public MovieContent()
    {
        var damaged = SampleMovie.Write(sound: false);
        _content.Write("art/Intro.avi", SampleMovie.Write());
        _content.Write("movies/Intro.avi", SampleMovie.Write());
        _content.Write("movies/Damaged.avi", damaged);
        _content.Pack();

        // The packer refuses a damaged movie, so it is damaged inside the finished package.
        var package = File.ReadAllBytes(Package);
        package.AsSpan(package.AsSpan().IndexOf(damaged), 12).Clear();
        File.WriteAllBytes(Package, package);
    }

    public string Package => _content.Package;

    public void Dispose() => _content.Dispose();
}
