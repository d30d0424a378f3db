/*
 * Turns moments of the game into haptic presets by way of VibrationsConfig and hands them to
 * VibrationManager, which checks the player's switch and the device. On the first start it also
 * sets that switch from the config; a stored flag keeps later starts from touching it.
 */
using MemoryPack;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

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
        // Without this the next start would set the switch from the config again and undo the
        // player's own choice.
        storage.Save();
    }

    public void PlayVibration(VibrationTrigger trigger)
    {
        if (config.Presets.TryGetValue(trigger, out var preset)) manager.PlayPreset(preset);
        else Log.Warning($"Vibration action {trigger} not found");
    }

    public void PlayCustomVibration(HapticPreset preset) => manager.PlayPreset(preset);
}
