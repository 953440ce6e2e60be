using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The tab "Sound": a button for each event, the two volumes, and movies.</summary>
public sealed class SoundPage : CastPage
{
    /// <summary>The bank "Init" is always loaded.</summary>
    static readonly string[] s_banks = ["Title", "Level", "Battle"];

    public string[] musicEvents = [], soundEvents = [];
    public ButtonRows musicButtons = null!, soundButtons = null!;
    public Slider musicVolume = null!, soundVolume = null!;
    public VideoPlayerHelper movie = null!;
    public Label movieState = null!;

    /// <summary>Lies over the movie's image until the first one is played.</summary>
    public SceneObject poster = null!;

    string? _lastSound;

    protected override void Fill()
    {
        foreach (string bank in s_banks) WwiseHelper.LoadBank(bank, async: true);
        AddButtons(musicButtons, musicEvents, Post);
        AddButtons(soundButtons, soundEvents, PlaySound);

        // The sliders save nothing, so that the gallery leaves the player's settings alone.
        musicVolume.Changed.Add(WwiseHelper.SetMusicVolume);
        soundVolume.Changed.Add(volume => WwiseHelper.SetSoundVolume(volume, null));
        musicVolume.Value = Utils.GetMusicVolume();
        soundVolume.Value = Utils.GetSoundVolume();
    }

    protected override void DestroyStep()
    {
        foreach (string bank in s_banks) WwiseHelper.UnloadBank(bank);
        base.DestroyStep();
    }

    [Message] void PlayFromBundle(string clip) => PlayMovie(clip, isBundleMode: true);

    [Message] void PlayFromPackage(string file) => PlayMovie(file, isBundleMode: false);

    void PlayMovie(string path, bool isBundleMode)
    {
        poster.SetActive(false);
        movieState.Text = $"{path} is playing";
        movie.Play(path, () => movieState.Text = $"{path} has ended", isBundleMode);
    }

    /// <summary>Stops the sound before it, because a loop such as the hero's steps has no event that ends it.</summary>
    void PlaySound(string eventName)
    {
        if (_lastSound is not null) WwiseHelper.Stop(_lastSound, Object, fadeout: 100);
        _lastSound = eventName;
        Post(eventName);
    }

    void Post(string eventName) => WwiseHelper.Play(eventName, Object, null);

    static void AddButtons(ButtonRows rows, string[] events, Action<string> play)
    {
        foreach (var button in rows.Fill(events))
        {
            // Its click would sound over the event.
            SceneObject.DestroyNow(button.Get<UISimplePlaySound>());
            button.Get<Button>()!.Clicked.Add(() => play(button.Name));
        }
    }
}
