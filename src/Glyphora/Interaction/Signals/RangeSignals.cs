/*
 * Defines the built-in signals and finds the scalar ones by their enum value. Each signal carries
 * a getter and a setter for a field of RangeSignalState, so it bypasses the dictionary that holds
 * other signals. A setter returns whether the stored value changed. The ids start with
 * "glyphora.", which the public RangeSignal constructor refuses, so that constructor can't make a
 * signal equal to one of these.
 */
using static Halvane.RangeSignalState;

namespace Halvane;

/// <summary>Names one of the signals that run from 0 to 1.</summary>
public enum BuiltInScalarSignal : byte { LongPressProgress, LoadingProgress, DragProgress, VoiceProgress }

/// <summary>The signals that every range has.</summary>
public static class RangeSignals
{
    // Set by pointers and keys.
    public static readonly RangeSignal<bool> Hovered = new("glyphora.interaction.hovered", s => s.hovered, (s, v) => SetBool(ref s.hovered, v));
    /// <summary>
    /// The lambdas are given the state and capture nothing, so one static signal serves the states
    /// of many ranges.
    /// </summary>
    public static readonly RangeSignal<bool> Pressed = new("glyphora.interaction.pressed", s => s.pressed, (s, v) => SetBool(ref s.pressed, v));
    public static readonly RangeSignal<bool> Focused = new("glyphora.interaction.focused", s => s.focused, (s, v) => SetBool(ref s.focused, v));
    public static readonly RangeSignal<bool> Disabled = new("glyphora.interaction.disabled", s => s.disabled, (s, v) => SetBool(ref s.disabled, v));
    /// <summary>
    /// SetFloat limits the value to 0 to 1 before it compares: 1.5 is stored as 1, and setting 1.5
    /// again returns false. NaN becomes 0.
    /// </summary>
    public static readonly RangeSignal<float> LongPressProgress =
        new("glyphora.interaction.longPressProgress", s => s.longPressProgress, (s, v) => SetFloat(ref s.longPressProgress, v));
    public static readonly RangeSignal<float> DragProgress =
        new("glyphora.gesture.dragProgress", s => s.dragProgress, (s, v) => SetFloat(ref s.dragProgress, v));

    // Set by the application.
    public static readonly RangeSignal<bool> Selected = new("glyphora.document.selected", s => s.selected, (s, v) => SetBool(ref s.selected, v));
    public static readonly RangeSignal<bool> Current = new("glyphora.application.current", s => s.current, (s, v) => SetBool(ref s.current, v));
    public static readonly RangeSignal<bool> Visited = new("glyphora.application.visited", s => s.visited, (s, v) => SetBool(ref s.visited, v));
    /// <summary>
    /// A step within the rounding tolerance isn't stored, so going from 0.5 to 0.5000001 returns
    /// false. Tiny steps aren't lost, as each is compared with the last stored value.
    /// </summary>
    public static readonly RangeSignal<float> LoadingProgress =
        new("glyphora.application.loadingProgress", s => s.loadingProgress, (s, v) => SetFloat(ref s.loadingProgress, v));
    public static readonly RangeSignal<float> VoiceProgress =
        new("glyphora.media.voiceProgress", s => s.voiceProgress, (s, v) => SetFloat(ref s.voiceProgress, v));

    /// <summary>
    /// A new enum member needs an arm here, or a ScalarRangeStateSelector that uses it throws in
    /// Matches.
    /// </summary>
    public static RangeSignal<float> Of(BuiltInScalarSignal signal) => signal switch
    {
        BuiltInScalarSignal.LongPressProgress => LongPressProgress,
        BuiltInScalarSignal.LoadingProgress => LoadingProgress,
        BuiltInScalarSignal.DragProgress => DragProgress,
        BuiltInScalarSignal.VoiceProgress => VoiceProgress,
        _ => throw new ArgumentOutOfRangeException(nameof(signal)),
    };
}
