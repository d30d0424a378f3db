using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

static class BombCells
{
    extension(List<CellController> cells)
    {
        /// <summary>In the order of the board. One that is defused is seen for a moment longer, and is none any more.</summary>
        public List<BombView> Bombs => [.. cells.Select(static cell => cell.BombView).OfType<BombView>().Where(static bomb => bomb.BombData.BombState != BombState.Resolved)];

        /// <summary>The one through which the player is led: that of the bomb that counts, or else the first.</summary>
        public CellController? GuidedBombCell => (cells.Bombs.Find(static bomb => bomb.BombData.BombState == BombState.Active) ?? cells.Bombs.FirstOrDefault())?.CellController;
    }
}

public sealed class CheckBombsExistTutorialStage : BaseCheckMechanicsExistTutorialStage
{
    protected override bool IsMechanicsExist() => Cells.Bombs.Count > 0;
}

/// <summary>Lets the player play until the next bomb shows its circle, and then holds the board still.</summary>
public sealed class WaitPreviewBombState : BoardTutorialStage
{
    bool IsOver => Cells.Bombs is var bombs && (bombs.Count == 0 || bombs.Exists(static bomb => bomb.BombData.BombState == BombState.Circle));

    protected override void Begin()
    {
        if (IsOver)
        {
            Complete();
            return;
        }
        SetPlayable(true);
        Listen<AfterLevelEndMoveSignal>(Container, _ =>
        {
            if (!IsOver) return;
            SetPlayable(false);
            Complete();
        });
    }

    void SetPlayable(bool isPlayable)
    {
        SetCellsInteractable(isPlayable);
        FieldController!.ScrollRect.IsVertical = isPlayable;
    }
}

/// <summary>Has the next bomb come forward as soon as the present one is defused.</summary>
public sealed class BombsRemoveDelayTutorialStage : InstantTutorialStage
{
    protected override void Apply() =>
        Cells.Bombs.Where(static bomb => bomb.BombData.BombState != BombState.Active).MinBy(static bomb => bomb.BombData.OrdinalIndex)?.SetForceSkipDelay(true);
}

/// <summary>Lets the light in for a while, or darkens the screen again. The holes stay, but for one group if it is named.</summary>
public class PauseFadeTutorialStage : OverlayTutorialStage
{
    internal string m_fadeToRemove = "";

    protected override void Begin()
    {
        if (m_isShow)
        {
            m_fadeWidget.ShowFromFade();
        }
        else
        {
            m_fadeWidget.HideInFade();
            m_fadeWidget.RemoveFade(m_fadeToRemove);
        }
        Complete();
    }
}

/// <summary>The same while another bomb is about to show itself. Otherwise the darkness ends for good: the player has moves to make.</summary>
public sealed class BombsPauseFadeTutorialStage : PauseFadeTutorialStage
{
    protected override void Begin()
    {
        if (Cells.Bombs is [_, ..] bombs && bombs.TrueForAll(static bomb => bomb.BombData.MovesToShowPreview <= 0))
        {
            base.Begin();
            return;
        }
        m_fadeWidget.Close(m_fadeToRemove);
        Complete();
    }
}

/// <summary>Lights the bombs that are in some states, and scrolls to the one whose turn comes first.</summary>
public sealed class FadeBombsCellStage : FadeTutorialStage
{
    internal List<BombState> m_filter = [BombState.Active];

    protected override bool AddFades()
    {
        if (Cells.Bombs is not [_, ..] bombs) return false;
        foreach (var bomb in bombs)
            if (m_filter.Contains(bomb.BombData.BombState)) AddFade(bomb.CellController!.Transform, isClipped: true);
        FieldController!.FocusOnCell(bombs.MinBy(static bomb => bomb.BombData.OrdinalIndex)!.CellController!);
        return true;
    }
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

/// <summary>Also notes the level, in which no other lesson is to follow.</summary>
public sealed class BombsTutorialCompletedStage : TutorialCompletedStage
{
    protected override void Apply()
    {
        var dataModel = Container.Resolve<BombMechanicDataModel>();
        dataModel.Data.LevelId = LevelDataProvider.CurrentData?.GetLevelId() ?? "";
        dataModel.Save();
        base.Apply();
    }
}
