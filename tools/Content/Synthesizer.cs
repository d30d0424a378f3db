/*
 * Renders a recipe's notes into one array of samples, interleaved by channel. Play adds up every
 * note of every layer, then adds the room, sets the loudness and fades the end; the loudness is
 * measured after the room so that echoes count too. All steps work in place on m_samples. The
 * noise state runs on from note to note and Play does not reset it, so equal results need a new
 * instance for each sound.
 */
using Zarnock.Engine.Sound;

namespace Zarnock.Tools.Content;

/// <summary>Plays a recipe into samples. The same recipe always gives the same sound.</summary>
sealed class Synthesizer(SoundRecipe recipe)
{
    /// <summary>How loud the loudest twentieth of a second of every sound is.</summary>
    const float TargetLoudness = 0.11f;

    const int SineSteps = 4096;
    /// <summary>
    /// Sine reads the entry after its step. A fraction that rounds up to a full 1 gives step 4096,
    /// so entry 4097 must exist.
    /// </summary>
    static readonly float[] s_sine = [.. Enumerable.Range(0, SineSteps + 2).Select(i => MathF.Sin(MathF.Tau * i / SineSteps))];

    readonly int m_channels = recipe.IsStereo ? 2 : 1;
    float[] m_samples = [];
    uint m_noise = 1;

    int Frames => m_samples.Length / m_channels;

    public AudioClip Play(string name)
    {
        // The frames are cut to a whole number before the channels multiply them, so each frame is
        // complete.
        m_samples = new float[(int)(recipe.Seconds * recipe.Rate) * m_channels];
        foreach (var layer in recipe.Layers) Play(layer);
        if (recipe.Room > 0) AddRoom();
        Level();
        if (recipe.Loop == 0) FadeOut();
        return new AudioClip(name, m_samples, m_channels, recipe.Rate);
    }

    void Play(SoundLayer layer)
    {
        // A rest still counts as a place: with a Step of 0.1, "C4 - E4" starts its notes at 0 and
        // 0.2 seconds.
        foreach (var (i, chord) in layer.Notes.Split(' ').Index())
            foreach (var note in chord.Split('+'))
                if (note != "-") Play(layer, PitchOf(note), layer.Start + i * layer.Step);
    }

    void Play(SoundLayer layer, float pitch, float start)
    {
        var first = (int)(start * recipe.Rate);
        var count = (int)(layer.Length * recipe.Rate);
        // Two gentle filters in a row.
        float smoothing = 1 - MathF.Exp(-MathF.Tau * layer.Cutoff / recipe.Rate), low = 0, lower = 0;
        double phase = 0;
        // The squares of both sides add up to 1, so a sound keeps its power wherever it is placed;
        // the middle gives 0.707 to each. Mono ignores Pan.
        var (left, right) = m_channels == 1 ? (1, 0) : (MathF.Sqrt((1 - layer.Pan) / 2), MathF.Sqrt((1 + layer.Pan) / 2));
        for (var i = 0; i < count; i++)
        {
            float t = (float)i / recipe.Rate, share = (float)i / count;
            // The phase counts rounds and is summed step by step, so a glide bends the pitch
            // without a jump in the wave. A Slide of 12 ends close to an octave higher.
            phase += pitch * MathF.Pow(2, layer.Slide * share / 12) / recipe.Rate;
            // Each filter moves by a share of the distance to its input: at 48,000 samples a
            // second a Cutoff of 20,000 gives about 0.93, which lets nearly everything through.
            low += (Wave(layer.Instrument, phase, t, share) - low) * smoothing;
            lower += (low - lower) * smoothing;
            var volume = layer.Volume * MathF.Exp(-layer.Decay * share) * Rise(t / layer.Attack) * Rise((layer.Length - t) / layer.Release);
            var place = first + i;
            // A loop's last notes end in its beginning.
            if (recipe.Loop > 0) place %= Frames;
            else if (place >= Frames) return;
            m_samples[place * m_channels] += lower * volume * left;
            if (m_channels == 2) m_samples[place * 2 + 1] += lower * volume * right;
        }

        // A smooth step from 0 to 1 that is flat at both ends: a quarter of the way gives 0.16,
        // half gives 0.5.
        static float Rise(float share) => share >= 1 ? 1 : share <= 0 ? 0 : share * share * (3 - 2 * share);
    }

    float Wave(Instrument instrument, double phase, float t, float share)
    {
        float Tone(double ratio) => Sine(ratio * phase);
        switch (instrument)
        {
            case Instrument.Felt:
                var felt = 0f;
                // Overtones lie a little sharp, the sixth at 6.09 times the pitch, and the higher
                // they are the faster they fade; the first is not faded here.
                for (var k = 1; k <= 6; k++) felt += Tone(k * (1 + 0.0004 * k * k)) * MathF.Exp(-1.5f * (k - 1) * (0.4f + t)) / k;
                return felt * 0.7f;
            case Instrument.Bell:
                // A second sine at 3.5 times the pitch shifts the phase by up to a quarter round.
                // The shift shrinks to about 2 % of that by the note's end, leaving a nearly pure
                // tone.
                return Sine(phase + 0.25f * MathF.Exp(-4 * share) * Sine(3.5 * phase)) * 0.7f;
            case Instrument.Wood:
                return Tone(1) * 0.7f + Tone(2.76) * 0.3f * MathF.Exp(-60 * t) + Tone(5.4) * 0.2f * MathF.Exp(-120 * t);
            case Instrument.Pad:
                var pad = 0f;
                foreach (var detune in (ReadOnlySpan<double>)[0.997, 1, 1.0035])
                    for (var k = 1; k <= 5; k++) pad += Tone(detune * k) / (k * k);
                return pad * 0.25f;
            case Instrument.Noise:
                // These three shifts never turn a state other than 0 into 0, where the noise would
                // stop; it starts at 1.
                m_noise ^= m_noise << 13;
                m_noise ^= m_noise >> 17;
                m_noise ^= m_noise << 5;
                return m_noise / (float)uint.MaxValue * 2 - 1;
            default:
                return Tone(1);
        }
    }

    /// <summary>A sine by rounds instead of angles, looked up: a piece of music takes hundreds of millions of them.</summary>
    static float Sine(double rounds)
    {
        // Floor also wraps rounds below 0, which Bell can ask for: -0.25 becomes 0.75, entry 3072,
        // a sine of -1.
        var place = (rounds - Math.Floor(rounds)) * SineSteps;
        var step = (int)place;
        return s_sine[step] + (s_sine[step + 1] - s_sine[step]) * (float)(place - step);
    }

    /// <summary>Echoes that come back more and more densely, differently on each side.</summary>
    void AddRoom()
    {
        for (var channel = 0; channel < m_channels; channel++)
        {
            var dry = new float[Frames];
            for (var i = 0; i < Frames; i++) dry[i] = m_samples[i * m_channels + channel];
            var wet = new float[Frames];
            // These four run side by side on the dry sound and add up in wet; the two scatterings
            // then run one after the other on that sum.
            foreach (var delay in (ReadOnlySpan<float>)[0.0297f, 0.0371f, 0.0411f, 0.0437f])
                Echo(dry, wet, (int)((delay + 0.0007f * channel) * recipe.Rate), 0.77f, 0.25f);
            foreach (var delay in (ReadOnlySpan<float>)[0.005f, 0.0017f]) Scatter(wet, (int)(delay * recipe.Rate));
            for (var i = 0; i < Frames; i++) m_samples[i * m_channels + channel] = dry[i] + wet[i] * recipe.Room;
        }
    }

    void Echo(float[] dry, float[] wet, int delay, float back, float volume)
    {
        var line = new float[delay];
        var soft = 0f;
        // In a loop the echoes of its end are already there when it begins.
        for (var i = recipe.Loop > 0 ? -dry.Length : 0; i < dry.Length; i++)
        {
            // The ring holds what was written delay steps ago, so it is read before it is
            // overwritten. A loop first runs once through negative i, only to fill the ring.
            ref var cell = ref line[(i + dry.Length) % delay];
            // Averaging dulls each return, so high tones die first; a back below 1 makes the
            // echoes fade.
            soft += (cell - soft) * 0.5f;
            if (i >= 0) wet[i] += cell * volume;
            cell = dry[i < 0 ? i + dry.Length : i] + soft * back;
        }
    }

    void Scatter(float[] wave, int delay)
    {
        var line = new float[delay];
        for (var i = recipe.Loop > 0 ? -wave.Length : 0; i < wave.Length; i++)
        {
            ref var cell = ref line[(i + wave.Length) % delay];
            var input = wave[i < 0 ? i + wave.Length : i];
            // Spreads a click in time while leaving the strength of each frequency as it was: an
            // input of 1 gives -0.7 at once and 0.51 one delay later.
            var output = cell - 0.7f * input;
            cell = input + 0.7f * output;
            if (i >= 0) wave[i] = output;
        }
    }

    /// <summary>Brings the sound to the loudness of all others, without letting its peaks reach the limit.</summary>
    void Level()
    {
        var window = recipe.Rate / 20 * m_channels;
        // Starting just above 0 keeps a silent sound from dividing by zero.
        float loudest = 1e-6f, peak = 1e-6f, bass = 0;
        for (var start = 0; start < m_samples.Length; start += window)
        {
            var sum = 0f;
            for (var i = start; i < Math.Min(start + window, m_samples.Length); i++)
            {
                // Deep tones sound softer than they measure.
                bass += (m_samples[i] - bass) * 0.02f;
                var heard = m_samples[i] - 0.7f * bass;
                sum += heard * heard;
                peak = Math.Max(peak, MathF.Abs(m_samples[i]));
            }
            loudest = Math.Max(loudest, MathF.Sqrt(sum / window));
        }
        // The second bound wins for sounds with sharp peaks, which then stay softer than Loudness
        // asks; 6 decibels about double the samples.
        var gain = Math.Min(TargetLoudness / loudest * MathF.Pow(10, recipe.Loudness / 20), 0.9f / peak);
        foreach (ref var sample in m_samples.AsSpan()) sample *= gain;
    }

    /// <summary>Lets the last hundredth of a second sink to silence.</summary>
    void FadeOut()
    {
        var length = Math.Min(recipe.Rate / 100, Frames);
        // Counts frames from the end, so the very last one becomes 0 in all channels.
        for (var i = 0; i < length * m_channels; i++) m_samples[^(i + 1)] *= (float)(i / m_channels) / length;
    }

    /// <summary>"A4" is 440 hertz, "Bb3" and "F#5" as in scores.</summary>
    static float PitchOf(string note)
    {
        // The position in this string is the number of semitones above C: D is 2, F is 5, B is 11.
        var step = note.Length < 2 ? -1 : "C D EF G A B".IndexOf(note[0]);
        var sign = note.Length == 3 ? note[1] : ' ';
        if (step < 0 || note.Length > 3 || !char.IsAsciiDigit(note[^1]) || sign is not (' ' or '#' or 'b'))
            throw new FormatException($"\"{note}\" is no note: write C4, F#4 or Bb3.");
        // A4 is 9 + 48 - 57 = 0; C4 is -9, or 261.6 hertz.
        var semitone = step + (sign == '#' ? 1 : sign == 'b' ? -1 : 0) + 12 * (note[^1] - '0') - 57;
        return 440 * MathF.Pow(2, semitone / 12f);
    }
}
