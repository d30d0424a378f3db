using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Services;

/// <summary>The player's switch for what answers his fingers.</summary>
public sealed class VibrationManager(IHaptics haptics)
{
    const string VibrationEnableKey = "vibration_enable";

    string? m_lastWarning;

    public bool HapticEnabled
    {
        get => Preferences.GetInt(VibrationEnableKey, 1) == 1;
        set => Preferences.SetInt(VibrationEnableKey, value ? 1 : 0);
    }

    /// <summary>Why nothing is played is logged once, not with every key.</summary>
    public void PlayPreset(HapticPreset preset)
    {
        var warning = !HapticEnabled && !haptics.IsNews(preset) ? "Haptics is disabled" : !haptics.IsSupported ? "Haptics not supported by this device" : null;
        if (warning is null) haptics.PlayPreset(preset);
        else if (warning != m_lastWarning) Log.Warning(warning);
        m_lastWarning = warning ?? m_lastWarning;
    }
}
