using MemoryPack;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>A moment that the player should feel.</summary>
public enum VibrationTrigger
{
    ButtonTap = 0,
    LevelComplete = 1,
    CorrectLetterInput = 2,
    WrongLetterInput = 3,
    ManualCellSwitch = 4,
    /// <summary>Comes with every letter of a solved word, one after another.</summary>
    ResolveWord = 5,
    ResolveWordEnd = 6,
    ReviveTimerValue2 = 7,
    ReviveTimerValue1 = 8,
    ReviveTimerValue0 = 9,
}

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

    public bool IsEnabledOnStart => Device.Current.Platform == PlatformKind.Ios ? EnabledOnStartIos : EnabledOnStartAndroid;
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class VibrationStorage
{
    /// <summary>The switch has got its first value.</summary>
    [MemoryPackOrder(0)] public bool WasInitialization { get; set; }
}

[StoredAs("Zarnock.Haptics.VibrationStorageModel")]
public sealed class VibrationStorageModel : BinaryDataModel<VibrationStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Answers what the player does, each moment as the settings say.</summary>
public sealed class VibrationController(VibrationManager manager, VibrationsConfig config, VibrationStorageModel storage) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        if (storage.Data.WasInitialization) return;
        (manager.HapticEnabled, storage.Data.WasInitialization) = (config.IsEnabledOnStart, true);
        storage.Save();
    }

    public void PlayVibration(VibrationTrigger trigger)
    {
        if (config.Presets.TryGetValue(trigger, out var preset)) manager.PlayPreset(preset);
        else Log.Warning($"Vibration action {trigger} not found");
    }

    public void PlayCustomVibration(HapticPreset preset) => manager.PlayPreset(preset);
}
