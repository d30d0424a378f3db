namespace Zarnock.Tools.Content;

/// <summary>A sound as it is written down: a few layers, and the room around them.</summary>
sealed class SoundRecipe
{
    public SoundLayer[] Layers { get; set; } = [];

    /// <summary>How much of the room is heard, 0 to 1.</summary>
    public float Room { get; set; }

    /// <summary>All sounds are made equally loud; this says by how many decibels this one differs.</summary>
    public float Loudness { get; set; }

    /// <summary>Seconds after which the sound begins anew without a seam; 0 for a sound that ends.</summary>
    public float Loop { get; set; }

    public bool IsStereo { get; set; }
    public int Rate { get; set; } = 48_000;

    /// <summary>How long it lasts. A room goes on sounding for a while.</summary>
    internal float Seconds => Loop > 0 ? Loop : Layers.Max(layer => layer.End) + (Room > 0 ? 0.8f : 0);
}

/// <summary>Notes of one instrument.</summary>
sealed class SoundLayer
{
    public Instrument Instrument { get; set; }

    /// <summary>"C4 E4 G4" in turn, "C4+E4" together, "-" for a rest.</summary>
    public string Notes { get; set; } = "C4";

    /// <summary>Seconds before the first note.</summary>
    public float Start { get; set; }

    /// <summary>Seconds from one note to the next.</summary>
    public float Step { get; set; } = 0.1f;

    /// <summary>Seconds that each note lasts.</summary>
    public float Length { get; set; } = 0.2f;

    /// <summary>Seconds until a note is at its loudest, and over which it ends.</summary>
    public float Attack { get; set; } = 0.002f;
    public float Release { get; set; } = 0.01f;

    /// <summary>How fast a note dies away: 0 holds it, 5 leaves next to nothing at its end.</summary>
    public float Decay { get; set; } = 5;

    public float Volume { get; set; } = 1;

    /// <summary>Semitones by which each note glides while it lasts.</summary>
    public float Slide { get; set; }

    /// <summary>Takes away what is higher than this many hertz.</summary>
    public float Cutoff { get; set; } = 20_000;

    /// <summary>−1 is left, 1 right.</summary>
    public float Pan { get; set; }

    internal float End => Start + (Notes.Split(' ').Length - 1) * Step + Length;
}

enum Instrument
{
    Sine,
    /// <summary>A soft piano.</summary>
    Felt,
    Bell,
    /// <summary>A struck block of wood.</summary>
    Wood,
    /// <summary>Several voices a little out of tune.</summary>
    Pad,
    Noise,
}
