/*
 * Checks playback, mixing and the sound file format, mostly without a sound device. Sounds move on
 * in two ways here: host.Step lets the clock carry them, and AudioMixer.Mix fills a buffer with
 * interleaved left and right samples that can be looked at. Start puts a source on a node in a
 * scene and plays it. The mixer is shared, static state, so a test that touches the device flag
 * has to put it back.
 */
using SDL;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Sound;
using Zarnock.Testing;

namespace Zarnock.Engine.Tests.Sound;

public sealed class AudioTests
{
    /// <summary>A tone that never passes through zero at its ends: what clicks when it is cut.</summary>
    static AudioClip Tone(float seconds, int rate = AudioMixer.Rate) =>
        new("tone", [.. Enumerable.Range(0, (int)(seconds * rate)).Select(i => 0.5f * MathF.Cos(i * MathF.Tau * 220 / rate))], rate: rate);

    static AudioSource Start(AudioClip clip)
    {
        var source = new AudioSource { Clip = clip };
        new Scene("Test").Add(new Node { source });
        source.Play();
        return source;
    }

    [Fact]
    public void Without_a_device_the_clock_moves_sounds_to_their_end()
    {
        using var host = new GameHost();
        var source = Start(Tone(1));
        host.Step(0.25);
        // A quarter of a second at 48,000 samples a second.
        Assert.Equal((12_000, true, false), (source.PositionInSamples, source.IsPlaying, source.HasEnded));

        source.Pause();
        host.Step(0.25);
        Assert.Equal((12_000, false, false), (source.PositionInSamples, source.IsPlaying, source.HasEnded));

        source.Resume();
        source.Pitch = 2;
        host.Step(0.25);
        // At double pitch a quarter of a second covers 24,000 samples, which come on top of the
        // 12,000 from before the pause.
        Assert.Equal(36_000, source.PositionInSamples);
        host.Step(0.25);
        // The step would lead to 60,000, but the position stops at the length of the clip.
        Assert.Equal((48_000, false, true), (source.PositionInSamples, source.IsPlaying, source.HasEnded));

        source.IsLooping = true;
        source.Play();
        host.Step(10.25);
        // 10.25 seconds at double pitch are 20.5 rounds of a clip of one second, so the position
        // is half a round in.
        Assert.Equal((24_000, true), (source.PositionInSamples, source.IsPlaying));

        source.Node.ActiveSelf = false;
        // Switching the node off stops the sound and takes it back to its beginning, which doesn't
        // count as having ended.
        Assert.Equal((0, false, false), (source.PositionInSamples, source.IsPlaying, source.HasEnded));
    }

    [Fact]
    public unsafe void A_sound_server_that_went_silent_holds_up_no_sound_and_is_heard_again_when_the_player_comes_back()
    {
        // Has to be set before the device is made, as SDL reads the hint when it starts its audio.
        // The dummy driver needs no hardware.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        var device = new SdlAudioDevice();
        // The stream does not have to be there when the constructor returns, so the test waits for
        // it.
        Assert.True(SpinWait.SpinUntil(() => device.Stream is not null, 20_000));
        try
        {
            // Plays the silent server: the paused stream asks for no more samples, and the mixer
            // is told that no device is there. The clock must then take over.
            SDL3.SDL_PauseAudioStreamDevice(device.Stream);
            AudioMixer.NoteDevice(false);
            using var host = new GameHost();
            var source = Start(Tone(60));
            host.Step(0.25);
            Assert.Equal(12_000, source.PositionInSamples);

            device.Take(new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED });
            // No step is made here, so the position can grow only if the stream runs again.
            Assert.True(SpinWait.SpinUntil(() => source.PositionInSamples > 12_000, 20_000));
        }
        finally
        {
            device.Dispose();
            // Otherwise the mixer could go on believing in a device, and later tests would find
            // their sounds not moved by the clock.
            AudioMixer.NoteDevice(false);
        }
    }

    public static TheoryData<string> Breaks => ["start", "stop", "pause", "seek", "mute", "end", "replay", "two loud ones"];

    [Theory, MemberData(nameof(Breaks))]
    public void Nothing_clicks(string what)
    {
        using var host = new GameHost();
        // For the end, the clip is 590 samples long, so it runs out soon after the 500 that are
        // mixed before the change.
        var source = Start(Tone(what == "end" ? 0.0123f : 1));
        var wave = new float[2 * 4800];
        // The sound must already be running when the change comes, or there would be nothing to
        // cut. The case "start" changes nothing: it is about the first samples after silence.
        AudioMixer.Mix(wave.AsSpan(0, 2 * 500));
        switch (what)
        {
            case "stop": source.Stop(); break;
            case "pause": source.Pause(); break;
            case "seek": source.PositionInSamples = 20_100; break;
            case "mute": source.IsMuted = true; break;
            case "replay": source.Play(); break;
            case "two loud ones":
                Start(source.Clip!);
                Start(source.Clip!);
                break;
        }
        AudioMixer.Mix(wave.AsSpan(2 * 500));

        // The tone itself rises by less than 0.015 from one sample to the next.
        var before = 0f;
        for (var i = 0; i < wave.Length; i += 2)
        {
            // Compares each left sample with the one before, and the first with silence. A hard
            // cut could leap by up to 0.5; the limit leaves room for the tone and a short fade.
            // Three tones at once rise by up to 0.043, hence the wider limit.
            Assert.InRange(MathF.Abs(wave[i] - before), 0, what == "two loud ones" ? 0.05f : 0.025f);
            // Three tones with a peak of 0.5 would add up to 1.5, so the mixer has to hold the sum
            // down.
            Assert.InRange(wave[i], -1, 1);
            before = wave[i];
        }
        // The last 480 samples of both channels, a hundredth of a second: by then any fade has to
        // be over.
        var isSilent = wave[^960..].All(sample => MathF.Abs(sample) < 0.001f);
        Assert.Equal(what is "stop" or "pause" or "mute" or "end", isSilent);
    }

    [Fact]
    public void A_tone_keeps_its_pitch_at_another_rate_and_in_a_file()
    {
        using var host = new GameHost();
        Start(SoundFile.Read("tone", SoundFile.Write(Tone(1, rate: 22_050))));
        var wave = new float[2 * 24_000];
        AudioMixer.Mix(wave);
        var rises = 0;
        for (var i = 2; i < wave.Length; i += 2)
            if (wave[i - 2] < 0 && wave[i] >= 0) rises++;
        // Half a second of 220 Hz rises through zero 110 times. Had the rate of 22,050 been
        // ignored, the tone would be more than twice as high.
        Assert.Equal(110, rises);
        // A file that breaks off is refused when it is read, not when it is played.
        Assert.Throws<InvalidDataException>(() => SoundFile.Read("broken", SoundFile.Write(Tone(1)).AsSpan(0, 5000)));
    }

    [Theory]
    [InlineData("silence", 1), InlineData("tone", 2), InlineData("noise", 1), InlineData("noise", 2)]
    public void A_file_holds_every_sample_as_it_was(string what, int channels)
    {
        var random = new Random(7);
        // Two and a half blocks, so the last one is only partly filled.
        var samples = new float[SoundFile.BlockLength * 5 / 2 * channels];
        // The factor is -1, 0 or 1, so about a third of the samples are exactly zero amid loud
        // ones of both signs.
        if (what == "noise") foreach (ref var sample in samples.AsSpan()) sample = random.Next(-1, 2) * random.NextSingle();
        // The clip holds its samples scaled by FullScale while its constructor takes shares of
        // one, so they are divided first.
        if (what == "tone") Tone(1).Samples[..samples.Length].ToArray().Select(sample => sample / AudioClip.FullScale).ToArray().CopyTo(samples, 0);
        var clip = new AudioClip(what, samples, channels, 32_000);
        var read = SoundFile.Read(what, SoundFile.Write(clip));
        Assert.Equal((channels, 32_000), (read.Channels, read.Rate));
        // Compared with what the clip holds, not with the floats above, so rounding in the
        // constructor plays no part.
        Assert.Equal(clip.Samples.ToArray(), read.Samples.ToArray());
    }

    [Fact]
    public void Music_that_stays_in_its_file_sounds_the_same_across_blocks_and_round_its_loop()
    {
        using var folder = new TestFolder();
        var path = Path.Combine(folder.Path, "tone.sound");
        File.WriteAllBytes(path, SoundFile.Write(Tone(2.3f, rate: 32_000)));
        // The clip lasts 2.3 seconds and 3 are mixed, so both runs pass the seam of the loop.
        // Every sample must be equal, not just close.
        Assert.Equal(Listen(isStreamed: false), Listen(isStreamed: true));

        float[] Listen(bool isStreamed)
        {
            using var host = new GameHost();
            var clip = SoundFile.Read("tone", File.ReadAllBytes(path), isStreamed ? path : null);
            Start(clip).IsLooping = true;
            var wave = new float[2 * 3 * AudioMixer.Rate];
            AudioMixer.Mix(wave);
            // Two silent runs would be equal too, so this makes sure that the tone still sounds at
            // the end.
            Assert.Contains(wave[^1000..], sample => sample > 0.1f);
            return wave;
        }
    }

    [Fact]
    public void Music_whose_file_can_not_be_read_is_silent_and_goes_on()
    {
        // Opens like any file, and refuses to be read where a sound lies.
        const string Unreadable = "/proc/self/mem";
        Assert.SkipUnless(File.Exists(Unreadable), "There is no file that fails.");
        using var host = new GameHost();
        // The header comes from the bytes in memory, but the path makes the samples come from the
        // file that can't be read.
        var source = Start(SoundFile.Read("tone", SoundFile.Write(Tone(2)), Unreadable));
        var wave = new float[2 * AudioMixer.Rate];
        AudioMixer.Mix(wave);
        Assert.All(wave, static sample => Assert.Equal(0, sample));
        // The position moves on by one second as if the sound were heard, so whatever waits for
        // its end is not held up.
        Assert.Equal((AudioMixer.Rate, true), (source.PositionInSamples, source.IsPlaying));
    }
}
