/*
 * Puts a button for each value and state into one row. A click sets it in the sound engine at
 * once, and Describe turns the returned code into the report that stays until the next click.
 */
namespace Engine;

/// <summary>Offers buttons that set a parameter and a state of the sound engine.</summary>
public sealed class VolumeRow : MediaRow
{
    public string parameter = "";
    public float[] values = [];
    public string group = "";
    public string[] states = [];

    string _report = "";

    public override void Draw()
    {
        using var row = Gui.Row();
        Say(parameter);
        foreach (var value in values)
            if (Gui.Button(value.ToString())) _report = Describe($"{parameter} {value}", SoundEngine.SetParameter(parameter, value));
        Say("    " + group);
        foreach (var state in states)
            if (Gui.Button(state)) _report = Describe($"{group}/{state}", SoundEngine.SetState(group, state));
        Say("    " + _report);
    }

    /// <summary>
    /// Keeps the code of a failure in the text, as only Success reads "set".
    /// </summary>
    static string Describe(string what, int result) => $"{what}: {(result == SoundResult.Success ? "set" : $"refused with {result}")}";
}
