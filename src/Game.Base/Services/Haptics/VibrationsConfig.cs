/*
 * Says which preset each trigger plays and whether haptics start switched on. VibrationController
 * looks presets up at each call, so changes count at once, but it reads the start value only while
 * its storage has no note of having used it.
 */
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Services;

public sealed class VibrationsConfig
{
    public Dictionary<VibrationTrigger, HapticPreset> Presets = new()
    {
        [VibrationTrigger.ButtonTap] = HapticPreset.LightImpact,
        [VibrationTrigger.LevelComplete] = HapticPreset.HeavyImpact,
        [VibrationTrigger.CorrectLetterInput] = HapticPreset.MediumImpact,
        [VibrationTrigger.WrongLetterInput] = HapticPreset.Failure,
        [VibrationTrigger.ManualCellSwitch] = HapticPreset.Selection,
        [VibrationTrigger.ResolveWord] = HapticPreset.SoftImpact,
        [VibrationTrigger.ResolveWordEnd] = HapticPreset.Success,
        [VibrationTrigger.ReviveTimerValue2] = HapticPreset.RigidImpact,
        [VibrationTrigger.ReviveTimerValue1] = HapticPreset.RigidImpact,
        [VibrationTrigger.ReviveTimerValue0] = HapticPreset.Warning,
    };

    public bool EnabledOnStartIos = true, EnabledOnStartAndroid;

    /// <summary>
    /// Whatever isn't iOS takes the Android value, so with these defaults a desktop starts switched
    /// off.
    /// </summary>
    public bool IsEnabledOnStart => Device.Current.Platform == PlatformKind.Ios ? EnabledOnStartIos : EnabledOnStartAndroid;
}
