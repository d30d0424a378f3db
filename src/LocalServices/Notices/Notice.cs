using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

/// <param name="readingSeconds">Null for one that earns nothing, and can be left at once.</param>
sealed class NoticeData(string shop, float? readingSeconds) : UIPanelData
{
    public string Shop => shop;
    public float? ReadingSeconds => readingSeconds;

    /// <summary>It was looked at for long enough to earn something.</summary>
    public bool IsRead { get; set; }
}

/// <summary>A shop's front and a few words from its keeper. Nothing moves but the line that tells how long it takes.</summary>
sealed class Notice : UiPanelAnimated<NoticeData>, IGameplayPauseElement
{
    [Wired] internal Image m_picture = null!;
    [Wired] internal Glyphora m_title = null!, m_words = null!;
    [Wired] internal Slider m_progress = null!;
    [Wired] internal Button m_continueButton = null!, m_leaveButton = null!;

    float m_seconds;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_picture.Sprite = Resources.Load<Sprite>($"notice-{Data!.Shop}");
        m_title.SetText(Terms.Translate($"notice.{Data.Shop}"));
        m_words.SetText(Terms.Translate($"notice.{Data.Shop}.words"));
        m_continueButton.Clicked += () => InvokeHidePanel();
        m_leaveButton.Clicked += () => InvokeHidePanel();
        m_progress.Node.ActiveSelf = Data.ReadingSeconds is not null;
        SetWaiting(Data.ReadingSeconds is not null);
    }

    public override void Tick()
    {
        if (State != PanelState.Show || Data is not { ReadingSeconds: { } duration, IsRead: false }) return;
        m_seconds += GameHost.Current.Time.UnscaledDelta;
        m_progress.Value = duration > 0 ? m_seconds / duration : 1;
        if (m_seconds < duration) return;
        Data.IsRead = true;
        SetWaiting(false);
    }

    void SetWaiting(bool isWaiting) => (m_continueButton.IsInteractable, m_leaveButton.Node.ActiveSelf) = (!isWaiting, isWaiting);
}
