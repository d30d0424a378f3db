using Zarnock.Engine.Assets;

namespace Zarnock.Game.Services;

/// <summary>The player's switch for what answers his fingers.</summary>
public sealed class VibrationManager
{
    const string VibrationEnableKey = "vibration_enable";

    public bool HapticEnabled
    {
        get => Preferences.GetInt(VibrationEnableKey, 1) == 1;
        set => Preferences.SetInt(VibrationEnableKey, value ? 1 : 0);
    }
}
