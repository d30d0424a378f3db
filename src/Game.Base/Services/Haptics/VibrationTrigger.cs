namespace Zarnock.Game.Services;

/// <summary>A moment that the player should feel, and on a desktop hears: <see cref="VibrationsConfig"/> says how, <c>SoundHaptics</c> by which sound.</summary>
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
