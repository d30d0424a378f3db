using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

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

/// <summary>Answers what the player does: on a desktop by a short sound.</summary>
public class VibrationController
{
    [Inject(Optional = true)] IAudioManager? AudioManager { get; set; }
    [Inject(Optional = true)] VibrationManager? VibrationManager { get; set; }

    public virtual void PlayVibration(VibrationTrigger trigger)
    {
        if (VibrationManager is { HapticEnabled: false }) return;
        if (SoundOf(trigger) is { } sound) AudioManager?.PlaySound(sound).Forget();
    }

    static string? SoundOf(VibrationTrigger trigger) => trigger switch
    {
        VibrationTrigger.ButtonTap => "button",
        VibrationTrigger.ManualCellSwitch => "key",
        VibrationTrigger.CorrectLetterInput => "right",
        VibrationTrigger.WrongLetterInput => "wrong",
        VibrationTrigger.ResolveWord => "letter",
        VibrationTrigger.ResolveWordEnd => "word",
        VibrationTrigger.LevelComplete => "won",
        VibrationTrigger.ReviveTimerValue2 or VibrationTrigger.ReviveTimerValue1 => "tick",
        VibrationTrigger.ReviveTimerValue0 => "last-tick",
        _ => null,
    };
}
