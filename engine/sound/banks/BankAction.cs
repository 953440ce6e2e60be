using System.Text.Json.Serialization;

namespace Engine;

/// <summary>One action of an event: it plays, stops, pauses or resumes one sound.</summary>
public sealed class BankAction
{
    public BankName? Play { get; set; }
    public BankName? Stop { get; set; }
    public BankName? Pause { get; set; }
    public BankName? Resume { get; set; }

    /// <summary>In milliseconds.</summary>
    public float Fade { get; set; }

    [JsonIgnore]
    public BankName? Sound => Play ?? Stop ?? Pause ?? Resume;
}
