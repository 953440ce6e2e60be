/*
 * Feeds generated and embedded sound bytes to SoundFile.Read and checks what comes out. The first
 * test plays every decoded file through the Mixer while a Recording listens, then measures the
 * loudness at the pitch the file was made with. The second passes broken bytes and looks for a
 * matching part of the message in the InvalidDataException. Sounds supplies the bytes in both.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.sound;

public class SoundFileTests
{
    [Fact]
    public void AFileSoundsLikeTheToneItHolds()
    {
        using var game = new TestGame();
        var heard = new Recording();
        (string Kind, int Pitch, double Seconds, byte[] Bytes)[] cases =
        [
            ("8 bits", 500, 1, Sounds.Wav(500, rate: 11_025, bits: 8)),
            ("16 bits", 500, 1, Sounds.Wav(500, rate: 44_100, channels: 2)),
            ("24 bits", 500, 1, Sounds.Wav(500, bits: 24)),
            ("floats", 500, 1, Sounds.Wav(500, rate: 96_000, channels: 2, bits: 32)),
            ("a long one", 700, 11, Sounds.Wav(700, seconds: 11, rate: 16_000)),
            ("ogg", 500, 1, Sounds.Ogg("Tone500.ogg")),
            ("a long ogg", 700, 12, Sounds.Ogg("Tone700.ogg")),
        ];
        foreach (var (kind, pitch, seconds, bytes) in cases)
        {
            var file = SoundFile.Read(bytes);
            Assert.Equal(seconds, file.Seconds, 3);
            // Loops once from the middle to the middle: the whole tone must be heard, without a gap at the seam.
            var start = heard.Seconds;
            // Starting at the middle and playing for the file's full length puts the jump from end
            // to start at seconds / 2, here called the seam. The voice loops, so it must still be
            // running afterwards.
            var voice = Mixer.Play(file.Play(loop: true, from: file.Frames / 2));
            game.Step(seconds: (float)seconds);
            Assert.False(voice.Ended);
            var whole = heard.Loudness(pitch, start, start + seconds);
            var seam = start + seconds / 2;
            Assert.True(Math.Abs(whole - 0.5) < 0.01, $"{kind}: {whole}");
            Assert.Equal(0.5, heard.Loudness(pitch, seam - 0.01, seam + 0.01), 0.03);
            voice.Stop();
            // The next case reads heard.Seconds afresh, so what is recorded in this step lies
            // outside its window.
            game.Step();
        }
    }

    [Fact]
    public void ADamagedFileIsRefusedWithAReason()
    {
        // The header takes 44 bytes and the samples 96000. Dropping the last 44 bytes therefore
        // leaves 95956 samples' bytes, and cutting at 40 ends just before the data size.
        var wav = Sounds.Wav(500);
        var ogg = Sounds.Ogg("Tone500.ogg");
        (string Reason, byte[] Bytes)[] cases =
        [
            ("something else", []), ("something else", "<html></html>"u8.ToArray()),
            ("expected 96000 bytes at 44, found 95956", wav[..^44]), ("expected samples", wav[..40]),
            ("expected samples, found none", Sounds.Wav(500, seconds: 0)),
            ("2000000000 samples", With(wav, 24, BitConverter.GetBytes(2_000_000_000))),
            ("9 channels", With(wav, 22, 9)), ("12 bits", With(wav, 34, 12)),
            ("cut short", ogg[..^1]), ("cut short", ogg[..2000]),
            ("frames", With(Sounds.Ogg("Tone700.ogg"), 9000, new byte[200])), ("Vorbis", [.. ogg[..28], .. new byte[200], .. ogg[228..]]),
        ];
        foreach (var (reason, bytes) in cases)
            Assert.Contains(reason, Assert.Throws<InvalidDataException>(() => SoundFile.Read(bytes)).Message);
    }

    /// <summary>
    /// Overwrites bytes from the given place on and keeps the length, so at + other.Length must not
    /// pass the end.
    /// </summary>
    static byte[] With(byte[] bytes, int at, params byte[] other) => [.. bytes[..at], .. other, .. bytes[(at + other.Length)..]];
}
