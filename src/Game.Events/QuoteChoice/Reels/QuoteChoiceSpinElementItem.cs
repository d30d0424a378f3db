using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>One place on a reel.</summary>
public sealed record QuoteChoiceSpinData
{
    public static QuoteChoiceSpinData Question { get; } = new() { IsQuestion = true };

    /// <summary>One of the game's own, in the colour of the title.</summary>
    public string Icon { get; init; } = "";

    /// <summary>Or the picture of a theme, which brings its colour along.</summary>
    public string IconId { get; init; } = "";

    /// <summary>A term; a theme's name is in the player's language already.</summary>
    public string TitleKey { get; init; } = "";
    public Color TitleColor { get; init; } = Kit.Ink;
    public bool IsQuestion { get; init; }
    public bool IsLocker { get; init; }
    public bool IsDone { get; init; }

    /// <summary>Shows how far the next ink is.</summary>
    public bool IsTimer { get; init; }

    public static QuoteChoiceSpinData Of(QuoteChoiceEventBundle theme) => new() { IconId = theme.ThemeIcon, TitleKey = theme.ThemeName };
    public static QuoteChoiceSpinData Of(QuoteChoiceVisualData look) => new() { Icon = look.Icon, TitleKey = look.NameKey, TitleColor = look.TitleColor };
}

public sealed class QuoteChoiceSpinElementItem : BaseSpinElementItem<QuoteChoiceSpinData>
{
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal Node m_baseRoot = null!, m_questionRoot = null!, m_lockerRoot = null!, m_doneRoot = null!;
    [Wired] internal QuoteChoiceSpinIconLoaderWidget m_iconLoaderWidget = null!;
    internal Glyphora? m_titleText;
    internal QuoteChoiceInkTimerWidget? m_inkTimerWidget;

    public void SetDone(bool isDone) => m_doneRoot.ActiveSelf = isDone;

    public Task PlayDoneAnimation(CancellationToken token) => m_doneRoot.PopIn().WaitAsync(token);

    public Task PlayLockAnimation(CancellationToken token)
    {
        m_baseRoot.ActiveSelf = m_questionRoot.ActiveSelf = m_doneRoot.ActiveSelf = false;
        return m_lockerRoot.PopIn().WaitAsync(token);
    }

    /// <summary>The reel tries to move, and can't.</summary>
    public Task PlayLockSpinAnimation(CancellationToken token) => m_lockerRoot.PunchPosition(new(0, -36, 0), 0.4f, vibrato: 6).WaitAsync(token);

    protected override void SetData(QuoteChoiceSpinData? data)
    {
        data ??= QuoteChoiceSpinData.Question;
        m_baseRoot.ActiveSelf = data is { IsQuestion: false, IsLocker: false, IsTimer: false };
        (m_questionRoot.ActiveSelf, m_lockerRoot.ActiveSelf, m_doneRoot.ActiveSelf) = (data.IsQuestion, data.IsLocker, data.IsDone);
        m_inkTimerWidget?.Node.ActiveSelf = data.IsTimer;

        m_titleText?.SetText(data.Icon == "" ? data.TitleKey : Terms.Translate(data.TitleKey));
        m_titleText?.Color = data.TitleColor;
        (m_iconImage.Sprite, m_iconImage.Color) = data.Icon == "" ? (null, Color.Clear) : (Resources.Load<Sprite>(data.Icon), data.TitleColor);
        m_iconLoaderWidget.LoadIcon(data.IconId, m_iconImage, m_titleText);
    }
}

/// <summary>Keeps asking for the picture of a theme until it has come, or another is wanted.</summary>
public sealed class QuoteChoiceSpinIconLoaderWidget : UiComponent
{
    internal float m_loadDelay = 5;

    CancellationTokenSource? m_loading;

    [Inject] QuoteChoiceContentLoader Content { get; set; } = null!;

    public void LoadIcon(string iconId, Image image, Glyphora? title)
    {
        m_loading?.Cancel();
        if (iconId != "") Load(iconId, image, title, (m_loading = new()).Token).Forget();
    }

    protected override void OnDestroyed() => m_loading?.Cancel();

    async Task Load(string iconId, Image image, Glyphora? title, CancellationToken token)
    {
        Sprite? sprite;
        while ((sprite = await Content.TryLoadIcon(iconId, token)) is null) await Wait.Seconds(m_loadDelay, token);

        (image.Sprite, image.Color) = (sprite, Color.White);
        if (title is not null && await Content.TryLoadVisualData(iconId, token) is { } look) title.Color = look.TitleColor;
    }
}
