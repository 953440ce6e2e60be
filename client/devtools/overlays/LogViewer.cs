using System.Collections.Generic;
using System.Threading;
using Engine;

namespace KZ;

/// <summary>
/// Keeps the last lines of the log. While closed it is a small button; pressed, that opens the <see cref="LogViewerGui"/>. Players don't
/// see it, and no line is kept for them: a listener of the log makes every line pay for a stack trace.
/// </summary>
public sealed class LogViewer : ScriptComponent, IGui
{
    const int MostEntries = 500;
    const float ButtonWidth = 90, ButtonHeight = 26;

    /// <summary>Whether the window is open.</summary>
    [NotSaved] public bool show;

    /// <summary>Guards the entries and their counters, since any thread logs.</summary>
    readonly Lock _gate = new();

    readonly Queue<LogEntry> _entries = [];
    int _errors, _version;

    string _caption = "Log";
    int _captionErrors;
    bool _isListening;

    /// <summary>Changes whenever the entries do.</summary>
    internal int Version => Volatile.Read(ref _version);

    void IGui.OnGui()
    {
        if (show || !KZPluginObjectMgr.MayShow) return;
        int errors = Volatile.Read(ref _errors);
        if (errors != _captionErrors)
        {
            _captionErrors = errors;
            _caption = errors == 0 ? "Log" : $"Log {errors}";
        }
        if (Gui.Button(new((Screen.Width - ButtonWidth) / 2, 4, ButtonWidth, ButtonHeight), _caption)) Open();
    }

    internal void CopyTo(List<LogEntry> into)
    {
        into.Clear();
        lock (_gate) into.AddRange(_entries);
    }

    internal void Clear()
    {
        lock (_gate)
        {
            _entries.Clear();
            _errors = 0;
            _version++;
        }
    }

    [Message]
    internal void OnHideReporter()
    {
        show = false;
        SceneObject.Destroy(Get<LogViewerGui>());
    }

    protected override void CreateStep() => ListenIfAllowed();

    /// <summary>A hidden command may allow it later.</summary>
    protected override void FrameStep() => ListenIfAllowed();

    protected override void DestroyStep() => Log.Received -= Keep;

    void Open()
    {
        show = true;
        Object.Add<LogViewerGui>();
    }

    void ListenIfAllowed()
    {
        if (_isListening || !KZPluginObjectMgr.MayShow) return;
        _isListening = true;
        Log.Received += Keep;
    }

    void Keep(string text, string stack, LogKind kind)
    {
        var entry = new LogEntry(text, stack, kind);
        lock (_gate)
        {
            if (_entries.Count == MostEntries) _entries.Dequeue();
            _entries.Enqueue(entry);
            if (entry.IsError) _errors++;
            _version++;
        }
    }
}
