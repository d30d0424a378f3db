using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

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
