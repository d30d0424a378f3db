/*
 * Keeps colour stops sorted by time and works out the colour at any place between them. The
 * constructor is where order is established, and Evaluate's search relies on it. Methods that
 * change stops build a fresh array and hand it over with takeOwnership, which saves a second copy.
 * Clone and CaptureStateSnapshot copy the array, so later writes to the live one don't reach a
 * snapshot.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Colours along a way from 0 to 1. The stops are in order, and changing them gives a new gradient.</summary>
public struct Gradient : IEquatable<Gradient>, IStateSnapshot<Gradient>
{
    /// <summary>
    /// Stops this close or closer take the earlier colour, so that the fraction is not divided by
    /// almost nothing.
    /// </summary>
    const float ShortestSpan = 1e-6f;

    [StatePassive] GradientStop[]? stops;
    GradientInterpolation interpolation;

    public Gradient(GradientStop[]? stops, GradientInterpolation interpolation) : this(stops, interpolation, takeOwnership: false) { }

    /// <param name="stops">In any order.</param>
    /// <param name="interpolation">How to mix them.</param>
    /// <param name="takeOwnership">Keeps and sorts the array itself instead of a copy.</param>
    public Gradient(GradientStop[]? stops, GradientInterpolation interpolation, bool takeOwnership)
    {
        // An adopted array stays shared with the caller: later writes to it show here, but nothing
        // sorts them again.
        this.stops = takeOwnership ? stops : stops?.ToArray();
        this.interpolation = interpolation;
        for (var i = 1; i < stops?.Length; i++)
        {
            // Equal times don't count as disorder. The first pair that is out of order has the
            // whole array sorted, in place, so an adopted array is reordered for its caller too.
            // OrderBy is stable, which keeps hard edges as they were.
            if (!(stops[i].time < stops[i - 1].time)) continue;
            // Two stops at one place are a hard edge, and must not change sides.
            this.stops!.OrderBy(static stop => stop.time).ToArray().CopyTo(this.stops!, 0);
            break;
        }
    }

    /// <summary>
    /// Each read builds a new array, so taking ownership shares it with nobody.
    /// </summary>
    public static Gradient Default => new([new(0, Color.Black), new(1, Color.White)], GradientInterpolation.Smooth, takeOwnership: true);

    public readonly ReadOnlyArray<GradientStop> Stops => new(stops);
    public readonly bool IsValid => stops is { Length: > 0 };

    public GradientInterpolation Interpolation
    {
        readonly get => interpolation;
        set => interpolation = value;
    }

    public readonly Gradient WithStops(GradientStop[]? stops) => new(stops, interpolation);

    public readonly Gradient WithStop(int index, GradientStop stop)
    {
        GradientStop[] changed = [.. Stops];
        // The cast turns a negative index into a huge one, so one comparison covers both ends.
        if ((uint)index >= (uint)changed.Length) throw new ArgumentOutOfRangeException(nameof(index), index, null);
        // A new time can move the stop: with times 0, 0.5 and 1, giving index 0 the time 0.7
        // leaves it at index 1 after sorting.
        changed[index] = stop;
        return new(changed, interpolation, takeOwnership: true);
    }

    /// <summary>
    /// Sorting puts the new stop in its place; among stops of the same time it comes last.
    /// </summary>
    public readonly Gradient WithAddedStop(GradientStop stop) => new([.. Stops, stop], interpolation, takeOwnership: true);

    public readonly Gradient WithoutStopAt(int index)
    {
        if ((uint)index >= (uint)Stops.Length) throw new ArgumentOutOfRangeException(nameof(index), index, null);
        return new([.. stops.AsSpan(0, index), .. stops.AsSpan(index + 1)], interpolation, takeOwnership: true);
    }

    public readonly Gradient Clone() => new(stops, interpolation);

    /// <summary>
    /// The spread must be resolved first, as Wrap throws for Inherit.
    /// </summary>
    public readonly Color Evaluate(float t, PaintSpread spread) => Evaluate(spread.Wrap(t));

    /// <summary>White without any stops.</summary>
    public readonly Color Evaluate(float t)
    {
        if (stops is not { Length: > 0 }) return Color.White;
        t = Math.Clamp(t, 0, 1);
        // Also true for what is no number.
        if (stops.Length == 1 || !(t > stops[0].time)) return stops[0].color;
        if (!(t < stops[^1].time)) return stops[^1].color;
        // Here t lies strictly between the first and last times, so the search stops at the last
        // stop at the latest and needs no bounds check.
        var i = 1;
        while (stops[i].time < t) i++;
        // The stop found is the first at or after t: with stops at 0, 0.5 and 1, t = 0.3 takes the
        // colour at 0.5.
        if (interpolation == GradientInterpolation.Stepped) return stops[i].color;
        var span = stops[i].time - stops[i - 1].time;
        // With stops at 0 and 0.5, t = 0.3 gives the fraction 0.6. At a hard edge, t equal to the
        // shared time still gets the colour of the first of the two.
        return Blend(stops[i - 1].color, stops[i].color, span > ShortestSpan ? (t - stops[i - 1].time) / span : 0, interpolation);
    }

    /// <summary>
    /// Stepped has no case of its own here and mixes like Smooth; Evaluate returns before it would
    /// get this far.
    /// </summary>
    public static Color Blend(Color a, Color b, float f, GradientInterpolation mode)
    {
        f = Math.Clamp(f, 0, 1);
        var mixed = mode switch
        {
            GradientInterpolation.Linear => ColorSpaces.ToGamma(Color.Lerp(ColorSpaces.ToLinear(a), ColorSpaces.ToLinear(b), f)),
            GradientInterpolation.Perceptual => ColorSpaces.ToGamma(ColorSpaces.OklabMix(ColorSpaces.ToLinear(a), ColorSpaces.ToLinear(b), f)),
            _ => Color.Lerp(a, b, f),
        };
        // Alpha is mixed as stored in each mode, replacing whatever the colour space conversions
        // made of it.
        return mixed with { A = a.A + (b.A - a.A) * f };
    }

    public readonly bool Equals(Gradient other)
    {
        // Equal lengths are what allow the loop to index the other array without checking it.
        if (interpolation != other.interpolation || Stops.Length != other.Stops.Length) return false;
        for (var i = 0; i < stops?.Length; i++)
        {
            var (a, b) = (stops[i], other.stops![i]);
            // Values are compared exactly, and one that is no number differs even from itself, so
            // a gradient holding one is not equal to its own clone.
            if (a.time != b.time || a.color.R != b.color.R || a.color.G != b.color.G || a.color.B != b.color.B || a.color.A != b.color.A) return false;
        }
        return true;
    }

    public override readonly bool Equals(object? obj) => obj is Gradient other && Equals(other);

    public override readonly int GetHashCode()
    {
        var hash = new HashCode();
        hash.Add(interpolation);
        foreach (var stop in Stops) hash.Add(stop);
        return hash.ToHashCode();
    }

    public static bool operator ==(Gradient a, Gradient b) => a.Equals(b);
    public static bool operator !=(Gradient a, Gradient b) => !a.Equals(b);

    public readonly Gradient CaptureStateSnapshot() => Clone();
    public readonly bool StateEquals(in Gradient snapshot) => Equals(snapshot);
}
