using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Whether a lesson may start now. It also keeps lessons from being given again.</summary>
public abstract class TutorialCondition
{
    public abstract bool IsConditionHandled { get; }
}

public sealed class LevelNumberCondition(int levelNumber) : TutorialCondition
{
    [Inject] readonly User m_user = null!;

    public override bool IsConditionHandled => m_user.Data.CurrentLevelNumber == levelNumber;
}

/// <param name="subLevelNumber">From 1 on.</param>
public sealed class SubLevelNumberCondition(int subLevelNumber) : TutorialCondition
{
    [Inject] readonly User m_user = null!;

    public override bool IsConditionHandled => m_user.Data.CurrentSubLevel.Value + 1 == subLevelNumber;
}
