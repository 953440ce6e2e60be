using System;
using System.Threading.Tasks;

namespace Engine;

/// <summary>A movie that is being opened, up to its first picture.</summary>
sealed class MovieRequest(Func<Movie> open) : LoadRequest
{
    readonly Task<MoviePictures> _opening = Task.Run(() => Open(open));

    /// <summary>None until the request is done, and when the movie can't be played; the fault tells why.</summary>
    public MoviePictures? Pictures { get; private set; }

    public Exception? Fault { get; private set; }

    private protected override bool IsRead => _opening.IsCompleted;

    protected override void FinishNow()
    {
        try { Pictures = _opening.GetAwaiter().GetResult(); }
        catch (Exception e) { Fault = e; }
    }

    static MoviePictures Open(Func<Movie> open)
    {
        var movie = open();
        try { return new(movie); }
        catch
        {
            movie.Dispose();
            throw;
        }
    }
}
