using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

public sealed class CheckBombsExistTutorialStage : BaseCheckMechanicsExistTutorialStage
{
    protected override bool IsMechanicsExist() => Cells.Bombs.Count > 0;
}

/// <summary>Has the next bomb come forward as soon as the present one is defused.</summary>
public sealed class BombsRemoveDelayTutorialStage : InstantTutorialStage
{
    protected override void Apply() =>
        Cells.Bombs.Where(static bomb => bomb.BombData.BombState != BombState.Active).MinBy(static bomb => bomb.BombData.OrdinalIndex)?.SetForceSkipDelay(true);
}

public sealed class FadeBombKeyboardTutorialStage : FadeKeyTutorialStage
{
    protected override string? Letter => AnswerOf(Cells.GuidedBombCell);
}

public sealed class SelectBombCellTutorialStage : GuidedCellTutorialStage
{
    protected override CellController? FindTarget() => Cells.GuidedBombCell;
}

public sealed class SelectBombKeyboardStage : GuidedKeyTutorialStage
{
    protected override string? Letter => AnswerIfSelected(Cells.GuidedBombCell);
}

/// <summary>Says nothing once all bombs are gone.</summary>
public sealed class BombsShowDialogTutorialStage : ShowDialogTutorialStage
{
    protected override string? GetMessageText() => Cells.Bombs.Count > 0 ? base.GetMessageText() : null;
}

/// <summary>Reports nothing once all bombs are gone.</summary>
public sealed class BombsTutorialAnalyticsState : TutorialAnalyticsState
{
    protected override void Apply()
    {
        if (Cells.Bombs.Count > 0) base.Apply();
    }
}
