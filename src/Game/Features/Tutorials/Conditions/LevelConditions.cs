using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

// Which level is played.

/// <summary>The campaign stands at a level, and there is no guided start that would teach the same.</summary>
public sealed class CustomLevelNumberCondition(int showTutorialForLevel) : TutorialCondition
{
    [Inject] readonly EndlessStorageModel m_endlessStorageModel = null!;
    [Inject] readonly GameplayTutorialConfig m_config = null!;

    public override bool IsConditionHandled => m_endlessStorageModel.CurrentLevelNumber == showTutorialForLevel && !m_config.RemoteData.IsEnabled;
}

/// <summary>The level began without its keyboard: only a lesson can bring it.</summary>
public sealed class KeyboardWithheldCondition : TutorialCondition
{
    [Inject] readonly EndlessTutorialProvider m_endlessTutorialProvider = null!;

    public override bool IsConditionHandled => !m_endlessTutorialProvider.CanShowKeyboardAtStart();
}

/// <param name="levelId">Empty for no level.</param>
public sealed class CustomLevelIdCondition(string levelId) : TutorialCondition
{
    public override bool IsConditionHandled => (LevelDataProvider.CurrentData?.GetLevelId() ?? "") == levelId;
}

/// <param name="checkFullName">Otherwise a part of the id will do.</param>
/// <param name="ignoreLevelId">Holds for all other levels instead.</param>
public sealed class TutorialLevelIdCondition(string levelId, bool checkFullName = false, bool ignoreLevelId = false) : TutorialCondition
{
    public override bool IsConditionHandled => LevelDataProvider.CurrentData?.GetLevelId() is { } id
        && (checkFullName ? id == levelId : id.Contains(levelId, StringComparison.Ordinal)) != ignoreLevelId;
}

public sealed class TutorialLevelModeCondition(ELevelMode targetLevelMode) : TutorialCondition
{
    [Inject] readonly LevelModeProvider m_levelModeProvider = null!;

    public override bool IsConditionHandled => m_levelModeProvider.GetCurrentLevelMode() == targetLevelMode;
}

public sealed class TutorialExcludingLevelModeCondition(params ELevelMode[] excludingLevelsModes) : TutorialCondition
{
    [Inject] readonly LevelModeProvider m_levelModeProvider = null!;

    public override bool IsConditionHandled => !excludingLevelsModes.Contains(m_levelModeProvider.GetCurrentLevelMode());
}

public sealed class CanShowFogTutorialCondition : TutorialCondition
{
    [Inject] readonly CellFogStorageModel m_storageModel = null!;
    [Inject] readonly CellFogRemoteConfig m_config = null!;

    public override bool IsConditionHandled =>
        m_storageModel.IsDue(LevelDataProvider.CurrentData?.GetLevelId() ?? "", m_config.RemoteData.ShowPreviewEveryLevel);
}

/// <summary>Keeps a lesson out of a level in which bombs are explained, or were just now.</summary>
public sealed class WithoutBombsTutorialOnLevel(TutorialHandler bombTutorialHandler) : TutorialCondition
{
    [Inject] readonly BombMechanicDataModel m_dataModel = null!;

    public override bool IsConditionHandled => !bombTutorialHandler.IsCanStartTutorial()
        && (m_dataModel.Data.LevelId == "" || LevelDataProvider.CurrentData is { } level && level.GetLevelId() != m_dataModel.Data.LevelId);
}
