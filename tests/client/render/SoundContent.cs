/*
 * Builds a small packed game for sound tests: banks, lookup tables and generated wave files. The
 * texts are set by the field initialiser, the constructor adds the tones and then packs it all,
 * and tests open the result through Package. An instance owns its temporary content, so it must be
 * disposed of after use.
 */
using System;
using Tests.engine.sound;

namespace Tests.client.render;

/// <summary>A game whose sounds are pure tones of half loudness. A parameter of 100 leaves them at that.</summary>
public sealed class SoundContent : IDisposable
{
    /// <summary>
    /// The pitches all differ, so a test can tell from the output which sounds are playing.
    /// </summary>
    public const int Click = 500, Level = 700, Battle = 900, Clock = 1100;

    /// <summary>
    /// Curves are pairs of parameter and loudness: Music at 0 is silent and at 100 full, and the
    /// state Layout/Open halves it. Type starts at 0, where the clock's curve is silent.
    /// </summary>
    public const string InitBank = """
        { "parameters": { "Music": 100, "Sound": 100, "Type": 0, "Minutes": 1 },
          "states": { "Layout": ["Close", "Open"] },
          "buses": { "music": { "by": { "Music": [[0, 0], [100, 1]] }, "in": { "Layout/Open": 0.5 } },
                     "sound": { "by": { "Sound": [[0, 0], [100, 1]] } },
                     "clock": { "by": { "Minutes": [[0, 0], [0.1, 1]], "Type": [[0, 0], [2, 1]] } } },
          "sounds": { "click": { "file": "Click.wav", "bus": "sound" } },
          "events": { "Click": [ { "play": "click" } ] } }
        """;

    /// <summary>
    /// Battle rows name keys of SDSound, not events: Toads leads to Begin, which leads to the event
    /// Fight, which plays the battle tone. The row Typo names a key that SDSound lacks, for the
    /// case of a failed lookup.
    /// </summary>
    readonly TemporaryContent _content = new()
    {
        ["settings/sound.txt"] = "sound.object = WwiseGlobal\nsound.package = Init.pck\nsound.bank = Init\nsound.updates = _AB\n",
        ["soundbanks/Init/Init.bank"] = InitBank,
        ["soundbanks/Lake/Level.bank"] = """
            { "sounds": { "level": { "file": "Level.wav", "bus": "music", "loop": true },
                          "clock": { "file": "Clock.wav", "bus": "clock", "loop": true } },
              "events": { "Level": [ { "play": "level" } ], "Pause": [ { "pause": "level" } ], "Resume": [ { "resume": "level" } ],
                          "Clock": [ { "play": "clock" } ] } }
            """,
        ["soundbanks/Lake/Battle.bank"] = """
            { "sounds": { "battle": { "file": "Battle.wav", "bus": "music", "loop": true } },
              "events": { "Fight": [ { "play": "battle" } ], "Peace": [ { "stop": "battle" } ] } }
            """,
        ["sounds/bundle.txt"] = "sounds",
        ["tables/bundle.txt"] = "tables",
        ["tables/SDSound.txt"] = """
            { "Level_BGM": { "EventName": "Level" }, "Level_BGM_Pause": { "EventName": "Pause" },
              "Level_BGM_Resume": { "EventName": "Resume" }, "Begin": { "EventName": "Fight" }, "End": { "EventName": "Peace" },
              "LevelClip": { "EventName": "Level" }, "BattleClip": { "EventName": "Battle" } }
            """,
        ["tables/SDSoundBank.txt"] = """
            { "SoundBank_Level": { "SoundBankName": "Level" }, "SoundBank_Battle": { "SoundBankName": "Battle" } }
            """,
        ["tables/SDSoundState.txt"] = """{ "Layout_Open": { "GroupName": "Layout", "StateName": "Open" } }""",
        ["tables/SDLevelBattle.txt"] = """
            { "Toads": { "WwisePlayEvent": "Begin", "WwiseStopEvent": "End" }, "Typo": { "WwisePlayEvent": "Bgein" } }
            """,
    };

    public SoundContent()
    {
        Write("soundbanks/Init/Click.wav", Click);
        Write("soundbanks/Lake/Level.wav", Level);
        Write("soundbanks/Lake/Clock.wav", Clock);
        Write("soundbanks/Lake/Battle.wav", Battle);
        Write("sounds/Sounds/Level.wav", Level);
        Write("sounds/Sounds/Battle.wav", Battle);
        // Packing comes last, so that the wave files written above are in the package.
        _content.Pack();
    }

    public string Package => _content.Package;

    public void Dispose() => _content.Dispose();

    /// <summary>
    /// Half a second holds whole waves at each pitch, such as 700 * 0.5 = 350, so looped tones join
    /// without a jump.
    /// </summary>
    void Write(string name, int pitch) => _content.Write(name, Sounds.Wav(pitch, seconds: 0.5));
}
