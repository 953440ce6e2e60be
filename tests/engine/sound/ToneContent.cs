/*
 * Packs a small sound project once, for the tests that share it as a class fixture, and deletes
 * nothing until Dispose. The texts are given up front, the tones are added in the constructor, and
 * Pack comes last because it needs both.
 */
using System;

namespace Tests.engine.sound;

/// <summary>A game whose sounds are pure tones of half loudness, so that a recording tells which of them plays how loudly.</summary>
public sealed class ToneContent : IDisposable
{
    /// <summary>
    /// With Level at 100 and Room at Wide, the bus "all" passes sounds on unchanged. Level 50 would
    /// give 0.8, and Narrow halves the result.
    /// </summary>
    readonly TemporaryContent _content = new()
    {
        ["settings/sound.txt"] = "sound.object = Ear\nsound.package = Start.pck\nsound.bank = Values\nsound.updates = new\n",
        ["soundbanks/Start/Values.bank"] = """
            { "parameters": { "Level": 100 },
              "states": { "Room": ["Wide", "Narrow"] }, // the first holds at the start
              "buses": { "all": { "by": { "Level": [[0, 0], [50, 0.8], [100, 1]] }, "in": { "Room/Narrow": 0.5 }, "fade": 200 } } }
            """,
        ["soundbanks/Town/Town.bank"] = """
            { "sounds": { "bell": { "file": "Bell.wav", "bus": "all" }, "hum": { "file": "Hum.wav", "bus": "all", "loop": true } },
              "events": {
                "Ring": [ { "play": "bell" } ],
                "Hum": [ { "play": "hum" } ],
                "HumSoftly": [ { "play": "hum", "fade": 1000 } ],
                "Hush": [ { "pause": "hum" } ],
                "Unhush": [ { "resume": "hum" } ],
                "Quiet": [ { "stop": "hum" }, { "stop": "bell" } ] } }
            """,
    };

    public const int Bell = 500, Hum = 700;

    public ToneContent()
    {
        _content.Write("soundbanks/Town/Bell.wav", Sounds.Wav(Bell, seconds: 0.5));
        // 0.3 seconds at 700 Hz are 210 whole periods, so the loop closes without a jump.
        _content.Write("soundbanks/Town/Hum.wav", Sounds.Wav(Hum, seconds: 0.3));
        _content.Pack();
    }

    public string Package => _content.Package;

    public void Dispose() => _content.Dispose();
}
