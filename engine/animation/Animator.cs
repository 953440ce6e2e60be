using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Animates its object and those below it: with the states of a controller, and with playable graphs laid over them.
/// Switching the object off takes the controller back to its start.
/// </summary>
public sealed partial class Animator : Behaviour, IAnimated
{
    /// <summary>The controller to which the layers belong.</summary>
    AnimatorController? _played;

    PlayedLayer[] _layers = [];
    Pose? _pose;

    /// <summary>In the order in which they were made.</summary>
    internal List<PlayableOutput> Outputs { get; } = [];

    /// <summary>With null, only playable graphs animate the object.</summary>
    [Saved("controller")] public AnimatorController? Controller { get; set; }

    /// <summary>Multiplies the speed of the controller's states.</summary>
    [Saved("speed")] public float Speed { get; set; } = 1;

    /// <summary>Only stored: objects out of sight are always animated.</summary>
    [Saved("alwaysAnimate")] public bool AlwaysAnimate { get; set; } = true;

    /// <summary>
    /// Counts the animations that the object was given to play: requested states, and the sources of playable graphs that run in game time.
    /// </summary>
    public int StartCount { get; internal set; }

    /// <summary>Whether a layer of the controller has a state of that name.</summary>
    public bool HasState(string state)
    {
        RequireAlive();
        foreach (var layer in Layers)
            if (layer.Find(state) is not null) return true;
        return false;
    }

    /// <summary>Starts a state in the next animation phase; one that is playing starts again.</summary>
    public void Play(string state) => CrossFade(state, 0);

    /// <summary>Fades to a state over that many seconds. The old state stays the current one until the fade ends.</summary>
    public void CrossFade(string state, float seconds) => Want(state, seconds, 0);

    /// <summary>Like <see cref="CrossFade"/>, with the duration as a share of the current state's length.</summary>
    public void CrossFadeByShare(string state, float share) => Want(state, 0, share);

    /// <summary>What a layer shows since the last animation phase.</summary>
    public LayerState GetState(int layer = 0) => LayerAt(layer)?.Current ?? default;

    public float GetLayerWeight(int layer) => LayerAt(layer)?.Weight ?? 0;

    public void SetLayerWeight(int layer, float weight) => LayerAt(layer)?.Weight = Maths.Clamp01(weight);

    void IAnimated.Animate(float seconds)
    {
        foreach (var layer in Layers) layer.Advance(seconds, Speed, Owner);
        Show();
    }

    /// <summary>Applies the pose. Graphs driven manually lie over those that run in game time, and these over the controller.</summary>
    internal void Show()
    {
        var layers = Layers;
        Unbend();
        _pose ??= new(this);
        for (var byHand = 1; byHand >= 0; byHand--)
            for (var i = Outputs.Count - 1; i >= 0; i--)
                if (Outputs[i] is { Counts: true } output && output.Graph.ByHand == (byHand == 1))
                {
                    _pose.NextLayer();
                    output.Source!.Show(_pose, 1);
                }
        for (var i = layers.Length - 1; i >= 0; i--)
        {
            _pose.NextLayer();
            layers[i].Show(_pose);
        }
        _pose.Apply(restore: true);
        Bend();
    }

    internal override void OnSwitchedOn() => Animations.Add(this);
    internal override void OnSwitchedOff() => Animations.Remove(this);
    internal override void OnHidden()
    {
        _played = null;
        _layers = [];
    }

    PlayedLayer[] Layers
    {
        get
        {
            var controller = Controller ? Controller : null;
            if (ReferenceEquals(controller, _played)) return _layers;
            _played = controller;
            return _layers = controller ? Array.ConvertAll(controller.layers, static layer => new PlayedLayer(layer)) : [];
        }
    }

    void Want(string state, float seconds, float share)
    {
        RequireAlive();
        foreach (var layer in Layers)
        {
            if (!layer.Want(state, seconds, share)) continue;
            StartCount++;
            return;
        }
        Log.Warning($"{Describe()}: no state '{state}' in {(Controller ? Controller.Name : "it: it has no controller")}");
    }

    PlayedLayer? LayerAt(int layer)
    {
        RequireAlive();
        return (uint)layer < (uint)Layers.Length ? _layers[layer] : null;
    }
}
