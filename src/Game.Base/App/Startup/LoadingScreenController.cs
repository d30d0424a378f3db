using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.App;

/// <summary>Shows how far the start is.</summary>
public sealed class LoadingScreenController : UiComponent
{
    [Wired] internal Slider m_progressBar = null!;
    [Wired] internal Glyphora m_percent = null!;
    [Wired] internal Node m_content = null!;
    [Wired] internal Node m_gameIcon = null!, m_companyLogo = null!, m_gameNameText = null!, m_progress = null!, m_failure = null!;
    [Wired] internal Button m_retryButton = null!;
    internal bool m_usePercents = true;
    /// <summary>How fast the bar follows, as a share of the way for each second.</summary>
    internal float m_speed = 0.5f;

    float m_percentValue, m_oldValue, m_target;

    /// <summary>The splash stands in front of it: nothing is made or drawn that nobody sees.</summary>
    public bool IsCovered { set => m_content.ActiveSelf = !value; }

    public void Initialize(bool showLogo)
    {
        m_percent.Node.ActiveSelf = m_usePercents;
        m_gameIcon.ActiveSelf = m_companyLogo.ActiveSelf = m_gameNameText.ActiveSelf = showLogo;
        m_failure.ActiveSelf = false;
        (m_percentValue, m_oldValue, m_target) = (0, 0, 1);
        Show();
        Node.ActiveSelf = true;
    }

    public void DeInitialize() => Node.ActiveSelf = false;

    /// <summary>Lets the bar go on from the last value towards this one.</summary>
    public void ChangeProgress(float progress) => (m_percentValue, m_oldValue, m_target) = (m_oldValue, progress, progress);

    /// <summary>Tells the player that the game can't go on, and waits until he wants to try again.</summary>
    public async Task AskToRetry()
    {
        var answer = new TaskCompletionSource();
        m_retryButton.ClearClicked();
        m_retryButton.Clicked += () => answer.TrySetResult();
        var hasIcon = m_gameIcon.ActiveSelf;
        (m_gameIcon.ActiveSelf, m_progress.ActiveSelf, m_failure.ActiveSelf) = (false, false, true);
        await answer.Task;
        (m_gameIcon.ActiveSelf, m_progress.ActiveSelf, m_failure.ActiveSelf) = (hasIcon, true, false);
    }

    protected override void OnUpdate()
    {
        m_percentValue += (m_target - m_percentValue) * Math.Clamp(GameHost.Current.Time.Delta * m_speed, 0, 1);
        Show();
    }

    void Show()
    {
        m_percent.Text = Terms.WithUnit((int)(m_percentValue * 100), "percent");
        m_progressBar.Value = m_percentValue;
    }
}
