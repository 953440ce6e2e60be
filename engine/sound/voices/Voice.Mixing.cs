/*
 * Adds one voice's samples to the mixer's stereo block. Take turns orders into targets for two
 * ramps, _level for volume and _fade for pausing, resuming and stopping, and Mix scales what Draw
 * reads by their product. The pause and stop flags take effect only once _fade stands still, so a
 * fade-out is still heard.
 */
using System;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>The state that only the mixer's thread touches.</summary>
sealed partial class Voice
{
    /// <summary>
    /// Scratch space shared by the voices of one thread, so its content is valid only within one
    /// Mix.
    /// </summary>
    [ThreadStatic]
    static float[]? s_samples;

    readonly SampleReader _reader;
    Ramp _level, _fade;
    bool _begun, _pausing, _stopping;

    /// <summary>Frames taken from the reader: so far, before the output's latest request, and including that request.</summary>
    internal long Drawn, GivenBefore, Given;

    public Voice(SampleReader reader, float volume, float fade)
    {
        _reader = reader.Rate == Mixer.Rate ? reader : new ResampledReader(reader);
        _volume = volume;
        _level = new(volume);
        _fade = new(fade > 0 ? 0 : 1);
        if (fade > 0) _fade.Go(1, fade);
    }

    /// <summary>
    /// After a stop only volume orders still count, so a late resume can't revive the voice. A
    /// resume clears _pausing, as both flags are set anew.
    /// </summary>
    internal void Take(in VoiceOrder order)
    {
        if (order.What == VoiceOrder.Kind.Volume) Change(ref _level, order);
        else if (!_stopping)
        {
            _stopping = order.What == VoiceOrder.Kind.Stop;
            _pausing = order.What == VoiceOrder.Kind.Pause;
            Change(ref _fade, order);
        }
    }

    /// <summary>Before the first sample, a change without a fade applies at once instead of ramping.</summary>
    void Change(ref Ramp ramp, in VoiceOrder order)
    {
        if (_begun || order.Seconds > 0) ramp.Go(order.Volume, order.Seconds);
        else ramp = new(order.Volume);
    }

    /// <summary>Adds its next samples to a stereo block. False when it is over.</summary>
    internal bool Mix(Span<float> block)
    {
        if (!_fade.IsMoving && _stopping) return false;
        if (!_fade.IsMoving && _pausing) return true;
        var frames = block.Length / 2;
        var samples = (s_samples ??= new float[Mixer.BlockFrames * 2]).AsSpan(0, frames * _reader.Channels);
        var count = Draw(samples, out var isOver);
        // Must be read before Advance moves the ramps. If the product falls from 0.5 to 0 over 100
        // frames, the step is -0.005.
        var from = _level.Value * _fade.Value;
        var to = _level.Advance(frames) * _fade.Advance(frames);
        Add(samples[..count], block, from, (to - from) / frames);
        Drawn += count / _reader.Channels;
        _begun |= count > 0;
        return !isOver;
    }

    /// <summary>
    /// Keeps reading, as one read may give less than asked. A count of 0 means the end; a negative
    /// one only cuts this block short.
    /// </summary>
    int Draw(Span<float> samples, out bool isOver)
    {
        var done = 0;
        isOver = false;
        while (done < samples.Length)
        {
            var count = _reader.Read(samples[done..]);
            if (count <= 0)
            {
                isOver = count == 0;
                break;
            }
            done += count;
        }
        return done;
    }

    void Add(ReadOnlySpan<float> samples, Span<float> block, float volume, float step)
    {
        if (_reader.Channels == 2)
        {
            // Two frames at a time.
            var volumes = Vector128.Create(volume, volume, volume + step, volume + step);
            var steps = Vector128.Create(2 * step);
            var done = 0;
            for (; done <= samples.Length - 4; done += 4, volumes += steps)
                (Vector128.Create(block[done..]) + Vector128.Create(samples[done..]) * volumes).CopyTo(block[done..]);
            // An odd frame count leaves one frame: of 6 samples the loop above takes 4, and
            // volumes[0] is then volume + 2 * step.
            for (; done < samples.Length; done++) block[done] += samples[done] * volumes[0];
            return;
        }
        for (var i = 0; i < samples.Length; i++, volume += step)
        {
            var sample = samples[i] * volume;
            block[2 * i] += sample;
            block[2 * i + 1] += sample;
        }
    }
}
