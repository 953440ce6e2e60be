using System;
using System.Collections.Immutable;
using System.IO;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Small texts and numbers that outlive the program, in one file of the persistent folder.
/// A change is on the disk soon after its frame, without a call to save it.
/// </summary>
public static partial class Preferences
{
    /// <summary>In the persistent folder.</summary>
    public const string FileName = "preferences.json";

    static string? s_path;
    static Content s_current = Content.Empty;
    static bool s_changed;

    // Snapshot from the end of the last frame that changed something, so that the file never holds half of a frame's changes.
    static volatile Content s_waiting = Content.Empty;
    static volatile Content s_written = Content.Empty;
    static Task s_writing = Task.CompletedTask;

    public static string GetText(string key, string fallback = "") => s_current.Texts.GetValueOrDefault(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => s_current.Floats.GetValueOrDefault(key, fallback);

    public static bool Has(string key) => s_current.Texts.ContainsKey(key) || s_current.Floats.ContainsKey(key);

    public static void SetText(string key, string value) =>
        Change(new Content(s_current.Texts.SetItem(key, value), s_current.Floats.Remove(key)));

    public static void SetFloat(string key, float value) =>
        Change(new Content(s_current.Texts.Remove(key), s_current.Floats.SetItem(key, value)));

    public static void Delete(string key) =>
        Change(new Content(s_current.Texts.Remove(key), s_current.Floats.Remove(key)));

    /// <summary>Waits until everything set so far is on the disk. Retries a write that has failed before.</summary>
    public static void Flush()
    {
        s_writing.Wait();
        s_changed |= s_written != s_waiting;
        WriteChanges();
        s_writing.Wait();
    }

    internal static void Open(string folder)
    {
        s_path = Path.Combine(folder, FileName);
        s_changed = false;
        s_current = s_waiting = s_written = Read(s_path);
    }

    internal static void Close()
    {
        Flush();
        s_path = null;
        s_current = s_waiting = s_written = Content.Empty;
    }

    [FramePart(Phase.Destroy, int.MaxValue)]
    internal static void WriteChanges()
    {
        if (!s_changed || s_path == null)
            return;
        s_changed = false;
        s_waiting = s_current;
        // The path is passed as state, because a closure would be allocated in idle frames too.
        s_writing = s_writing.ContinueWith(static (_, file) => Write((string)file!), s_path, TaskScheduler.Default);
    }

    static void Change(Content next)
    {
        if (next == s_current)
            return;
        s_current = next;
        s_changed = true;
    }

    static Content Read(string file)
    {
        if (!File.Exists(file))
            return Content.Empty;
        try
        {
            var content = JsonSerializer.Deserialize(File.ReadAllBytes(file), FileFormat.Default.Content);
            if (content == null || content.Texts.ContainsValue(null!))
                throw new JsonException("null in place of a value");
            return content;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            string aside = file + ".damaged";
            Log.Warning($"{file}: unreadable preferences, starting with none; the file becomes {aside}: {e.Message}");
            SetAside(file, aside);
            return Content.Empty;
        }
    }

    static void SetAside(string file, string aside)
    {
        try
        {
            Disk.Current.Move(file, aside);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file}: can't be renamed to {aside}: {e.Message}");
        }
    }

    static void Write(string file)
    {
        var content = s_waiting;
        if (content == s_written)
            return;
        try
        {
            WholeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(content, FileFormat.Default.Content));
            s_written = content;
        }
        catch (Exception e)
        {
            Log.Exception(e, file);
        }
    }

    // A key is in only one of the two maps: that of the value that was set last.
    sealed record Content(ImmutableDictionary<string, string> Texts, ImmutableDictionary<string, float> Floats)
    {
        public static readonly Content Empty =
            new(ImmutableDictionary<string, string>.Empty, ImmutableDictionary<string, float>.Empty);
    }

    // Generated, because the first use of reflection would delay the start.
    [JsonSourceGenerationOptions(
        WriteIndented = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true)]
    [JsonSerializable(typeof(Content))]
    sealed partial class FileFormat : JsonSerializerContext;
}
