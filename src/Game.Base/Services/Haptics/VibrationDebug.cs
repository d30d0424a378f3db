/*
 * Values and actions of a debug panel for haptics. The custom tests go straight to IHaptics and so
 * pass by the player's switch, while the preset test goes through VibrationManager, which may
 * refuse it with a warning.
 */
using System.ComponentModel;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Lets testers try patterns, and give a moment another one until the game ends.</summary>
public sealed class VibrationDebug(IHaptics haptics, VibrationManager manager, VibrationsConfig config)
{
    const string Custom = "Custom Taptics", Presets = "Taptics";

    [Category(Custom), NumberRange(0, 1), Increment(0.05)] public float VibrationAmplitude { get; set; } = 1;
    [Category(Custom), NumberRange(0, 1), Increment(0.05)] public float VibrationFrequency { get; set; } = 1;
    [Category(Custom), NumberRange(0, 1), Increment(0.05)] public float Duration { get; set; } = 0.2f;

    [Category(Presets), Sort(0)] public HapticPreset HapticFeedbackType { get; set; }
    [Category(Presets)] public VibrationTrigger Trigger { get; set; }
    /// <summary>
    /// Works on the dictionary entry of the chosen Trigger, the one VibrationController looks up at
    /// each call, so a new preset counts from the next such moment. Getting needs an existing
    /// entry; setting adds one.
    /// </summary>
    [Category(Presets)] public HapticPreset PresetOfTrigger { get => config.Presets[Trigger]; set => config.Presets[Trigger] = value; }

    [Category(Custom)] public void TestConstantHapticFeedback() => haptics.PlayConstant(VibrationAmplitude, VibrationFrequency, Duration);
    [Category(Custom)] public void TestEmphasisHapticFeedback() => haptics.PlayEmphasis(VibrationAmplitude, VibrationFrequency);
    [Category(Presets), Sort(1)] public void TestHapticFeedback() => manager.PlayPreset(HapticFeedbackType);
}
