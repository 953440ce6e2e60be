using System;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Opens a movie and decodes its first picture on a pool thread.</summary>
sealed class MovieRequest(Func<Movie> open) : LoadRequest
{
    readonly Task<MoviePictures> _opening = Task.Run(() => Open(open));

    /// <summary>Null until the request is done, and when the movie can't be played; <see cref="Fault"/> then tells why.</summary>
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
