using R3;

namespace Zarnock.Game.Meta;

/// <summary>Holds which mode is played. A new run begins in the endless campaign.</summary>
public sealed class LevelModeProvider
{
    ELevelMode m_currentLevelMode = ELevelMode.Endless;

    /// <summary>Executed each time the mode is set, also to the same one.</summary>
    public ReactiveCommand LevelModeChanged { get; } = new();

    public ELevelMode GetCurrentLevelMode() => m_currentLevelMode;

    public void SetCurrentLevelMode(ELevelMode levelMode)
    {
        m_currentLevelMode = levelMode;
        LevelModeChanged.Execute(Unit.Default);
    }
}
