namespace Zarnock.Game.Features.Tutorials;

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
