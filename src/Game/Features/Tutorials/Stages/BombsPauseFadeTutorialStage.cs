namespace Zarnock.Game.Features.Tutorials;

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
