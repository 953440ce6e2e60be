/*
 * Offers a button for each file that the Files delegate returned when the row was enabled, and
 * follows one request at a time. Fetch disposes the previous request before it starts the next,
 * and Draw reads the current one's progress and outcome afresh whenever it runs.
 */
using System;

namespace Engine;

/// <summary>Fetches files and shows how far each has come.</summary>
public sealed class RequestRow : MediaRow
{
    static readonly Rect s_bar = new(2, 46, 500, 8);

    (string Title, string Address)[] _files = [];
    WebRequest? _request;

    /// <summary>The files on offer. Set by the player program, which runs the servers.</summary>
    public static Func<(string Title, string Address)[]> Files { get; set; } = static () => [];

    protected override void EnableStep() => _files = Files();

    protected override void DisableStep() => _request?.Dispose();

    public override void Draw()
    {
        using (Gui.Row())
        {
            foreach (var (title, address) in _files)
                if (Gui.Button(title)) Fetch(address);
        }
        if (_request is null) return;
        DrawBar(s_bar, _request.Progress, _request.IsNetworkError ? new(0.95f, 0.45f, 0.3f) : new(0.35f, 0.7f, 0.5f));
        // The bar has a fixed place, from y 46 to 54, so the layout must be moved past it
        // separately.
        Gui.Space(18);
        // Stays empty while the request runs without an error.
        var outcome = _request.IsDone && _request.Error == "" ? "done" : _request.Error;
        Say($"Status {_request.Status}    {_request.ReceivedBytes / 1000:N0} kB    {outcome}");
    }

    void Fetch(string address)
    {
        _request?.Dispose();
        _request = new(address) { SilenceTimeout = 5 };
        _request.Send();
    }
}
