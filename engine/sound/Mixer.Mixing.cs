using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Threading;

namespace Engine;

/// <summary>
/// The part that runs on the output thread: the device's, or the main thread when there is no device. The lock is held only to hand
/// orders in and reports out, so neither thread waits for the other's work.
/// </summary>
public static partial class Mixer
{
    internal const int BlockFrames = Rate / 100;

    static readonly Lock s_gate = new();
    static readonly float[] s_block = new float[BlockFrames * 2];
    static readonly List<Voice> s_voices = [], s_over = [];
    static List<VoiceOrder> s_orders = [], s_taken = [];
    static List<Voice> s_ended = [], s_told = [];
    static (float Left, float Right) s_loudest;
    static long s_requested;
    static double s_due;
    static bool s_paused;
    static int s_resumed = -1;

    /// <summary>Gets each block that is mixed without a device; for recordings and tests.</summary>
    internal static Action<ReadOnlySpan<float>>? Listener { get; set; }

    internal static void Send(in VoiceOrder order)
    {
        lock (s_gate) s_orders.Add(order);
    }

    internal static double Heard(Voice voice)
    {
        lock (s_gate)
        {
            // The device goes on requesting after a voice has ended, which must not turn the voice's clock back.
            if (voice.Ended || !SoundDevice.IsOpen) return (double)voice.Given / Rate;
            var since = Stopwatch.GetElapsedTime(s_requested).TotalSeconds;
            return Math.Min((double)voice.GivenBefore / Rate + since, (double)voice.Given / Rate);
        }
    }

    internal static void Mix(long frames, Action<ReadOnlySpan<float>>? output)
    {
        lock (s_gate)
        {
            s_requested = Stopwatch.GetTimestamp();
            foreach (var voice in s_voices) voice.GivenBefore = voice.Drawn;
            // Also for voices whose end the main thread hasn't seen yet, or their clock would jump back by one request.
            foreach (var voice in s_ended) voice.GivenBefore = voice.Drawn;
        }
        var loudest = (Left: 0f, Right: 0f);
        for (; frames > 0; frames -= BlockFrames)
        {
            var block = s_block.AsSpan(0, (int)Math.Min(frames, BlockFrames) * 2);
            MixBlock(block, ref loudest);
            output?.Invoke(block);
        }
        lock (s_gate)
        {
            foreach (var voice in s_voices) voice.Given = voice.Drawn;
            foreach (var voice in s_over) voice.Given = voice.Drawn;
            s_ended.AddRange(s_over);
            s_loudest = loudest;
        }
        s_over.Clear();
    }

    static void MixBlock(Span<float> block, ref (float Left, float Right) loudest)
    {
        TakeOrders();
        block.Clear();
        if (s_voices.Count == 0) return;
        var kept = 0;
        for (var i = 0; i < s_voices.Count; i++)
        {
            if (IsGoingOn(s_voices[i], block)) s_voices[kept++] = s_voices[i];
            else s_over.Add(s_voices[i]);
        }
        s_voices.RemoveRange(kept, s_voices.Count - kept);
        for (var i = 0; i < block.Length; i += 2)
            loudest = (Math.Max(loudest.Left, Math.Abs(block[i])), Math.Max(loudest.Right, Math.Abs(block[i + 1])));
    }

    static bool IsGoingOn(Voice voice, Span<float> block)
    {
        try { return voice.Mix(block); }
        catch (Exception e)
        {
            Log.Exception(e, "sound");
            return false;
        }
    }

    static void TakeOrders()
    {
        lock (s_gate)
        {
            if (s_orders.Count == 0) return;
            (s_orders, s_taken) = (s_taken, s_orders);
        }
        foreach (var order in s_taken)
        {
            if (order.What == VoiceOrder.Kind.Play) s_voices.Add(order.Voice);
            else order.Voice.Take(order);
        }
        s_taken.Clear();
    }

    /// <summary>
    /// Without a device, each frame mixes as much sound as it has lasted. In a window, a stall counts only in part, or it would skip the
    /// beginning of a sound or movie that was started just before it.
    /// </summary>
    static void MixFrame()
    {
        s_due += (Application.IsRepeatable ? Time.RealDelta : Math.Min(Time.RealDelta, Time.LongestFrame)) * (double)Rate;
        var frames = (long)Math.Round(s_due);
        s_due -= frames;
        Mix(frames, Listener);
    }

    static void TakeReports()
    {
        lock (s_gate)
        {
            Peak = s_loudest;
            if (s_ended.Count == 0) return;
            (s_ended, s_told) = (s_told, s_ended);
        }
        foreach (var voice in s_told)
        {
            voice.Ended = true;
            s_playing.Remove(voice);
        }
        s_told.Clear();
    }

    static void Forget()
    {
        foreach (var list in (ReadOnlySpan<List<Voice>>)[s_voices, s_over, s_ended]) list.Clear();
        s_orders.Clear();
        s_loudest = default;
        s_due = 0;
        s_paused = false;
        s_resumed = -1;
        Listener = null;
    }
}
