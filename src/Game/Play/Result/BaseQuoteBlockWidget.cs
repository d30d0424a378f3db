/*
 * Presents the text of a solved level with its title, author and time. Prepare comes first: it
 * builds the quote items, fills the texts and leaves the block hidden. ShowWidget then waits,
 * fades and slides the block in, and HideWidget takes it away. A long text is split into one item
 * for each stage, of which one is selected at a time. The progress widget chooses among them
 * through OnQuoteSelectedEvent, and m_selectedQuoteItem remembers the choice.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

/// <summary>Shows a solved level whole: its saying, who said it, and how long it took.</summary>
public class BaseQuoteBlockWidget : UiComponent
{
    [Wired] internal UiRect m_root = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ShareTransformWidget m_shareTransformWidget = null!;
    [Wired] internal UiRect m_quoteItemsContainer = null!;
    internal ITemplate<QuoteItemWidget> m_quoteItemTemplate = Template.Of<QuoteItemTemplate>();
    [Wired] internal Glyphora m_titleText = null!;
    [Wired] internal Node m_withoutHints = null!;
    internal QuoteLevelTimerWidget? m_levelTimerWidget;
    internal ComplexLevelProgressQuoteWidget? m_complexLevelProgressWidget;
    internal Button? m_switchQuoteButton;
    internal TweenFadeParameters m_showFadeParams = new TweenFadeParameters { Alpha = 1 }.Lasting(Kit.ArriveTime);
    internal TweenAnchorMoveParameters m_showMoveParameters = new TweenAnchorMoveParameters { DefaultPosition = new(0, -80) }.Lasting(0.4f, TweenEase.OutCubic);
    /// <summary>Seconds before the block comes, and after.</summary>
    internal float m_delayBeforeQuote = 0.5f, m_delayAfterQuote = 0.5f;
    internal float m_hideDuration = 0.2f;
    internal TweenEase m_hideEase = TweenEase.InQuad;

    /// <summary>Stages that are longer together take turns.</summary>
    internal int m_mostLetters = 240;

    readonly List<QuoteItemWidget> m_quoteItemWidgets = [];
    QuoteItemWidget? m_selectedQuoteItem;

    [Inject] Container Container { get; set; } = null!;

    public void Prepare(SolvedLevel level)
    {
        var levelData = level.Data;
        UpdateQuoteInfo(levelData);
        Node.ActiveSelf = false;
        m_titleText.SetText(level.Title);
        (m_titleText.Node.ActiveSelf, m_withoutHints.ActiveSelf) = (level.Title.Length > 0, level.IsWithoutHints);
        m_levelTimerWidget?.Initialize(level);
        if (m_complexLevelProgressWidget is null) return;
        // Prepare can run again for another level. Removing the handler first keeps it from being
        // attached twice.
        m_complexLevelProgressWidget.OnQuoteSelectedEvent -= OnQuoteSelectedEvent;
        m_complexLevelProgressWidget.OnQuoteSelectedEvent += OnQuoteSelectedEvent;
        // Needs the items that UpdateQuoteInfo made above, as their number is the number of
        // choices.
        m_complexLevelProgressWidget.Initialize(m_quoteItemWidgets.Count);
    }

    public virtual async Task ShowWidget()
    {
        // Tied to DestroyToken, so the wait does not outlive the widget.
        await Wait.Seconds(m_delayBeforeQuote, DestroyToken);
        Node.ActiveSelf = true;
        // The fade and the slide are not awaited. They run during the delay below, and with the
        // default times the slide (0.4 s) is over before the task ends (0.5 s).
        _ = m_canvasGroup.DOFade(m_showFadeParams, reset: true).SetId(this);
        _ = m_root.DOAnchorPos(m_showMoveParameters, reset: true).SetId(this);
        m_levelTimerWidget?.ShowWidget();
        m_complexLevelProgressWidget?.ShowWidget();
        await Wait.Seconds(m_delayAfterQuote, DestroyToken);
    }

    public virtual void HideWidget(bool immediately)
    {
        // Ends a show or hide still running, which carries this widget as its id. A slide or fade
        // left alive would work against the values set below.
        Tweens.Kill(this);
        if (!immediately)
        {
            m_canvasGroup.FadeTo(0, m_hideDuration).SetEase(m_hideEase).SetId(this).OnComplete(() => Node.ActiveSelf = false);
            return;
        }
        m_canvasGroup.Alpha = 0;
        Node.ActiveSelf = false;
    }

    protected virtual void DeInitialize()
    {
        if (m_complexLevelProgressWidget is null) return;
        m_complexLevelProgressWidget.OnQuoteSelectedEvent -= OnQuoteSelectedEvent;
        m_complexLevelProgressWidget.DeInitialize();
    }

    protected virtual void UpdateQuoteInfo(BaseLevelData levelConfig)
    {
        foreach (var item in m_quoteItemWidgets) item.Node.Destroy();
        m_quoteItemWidgets.Clear();
        // Thrown after the old items are gone, so a level without a variant leaves the block
        // empty.
        var variant = levelConfig.GetCurrentLevelVariant() ?? throw new ArgumentException("The level has no text.", nameof(levelConfig));
        // Each stage begins with a capital. An empty one stays empty, as it has no first letter to
        // read.
        string[] stages = [.. variant.GetQuoteTextList().Select(static text => text.Length > 0 ? char.ToUpperInvariant(text[0]) + text[1..] : "")];
        // Line breaks count too: stages of 100 and 120 letters join to 221 and share one item,
        // while 150 and 100 make 251 and get an item each. No stages at all still give one item
        // with an empty text.
        foreach (var text in string.Join('\n', stages) is var whole && whole.Length <= m_mostLetters ? [whole] : stages)
        {
            var item = Container.Instantiate(m_quoteItemTemplate, m_quoteItemsContainer.Node);
            item.Initialize(text, variant.Author, variant.AuthorAdditionalInfo);
            // Every item starts inactive without a transition, and the first is activated after
            // the loop.
            item.SetActive(false, immediate: true);
            item.SetScreenshotRoot(m_shareTransformWidget.ScreenShotTransform);
            m_quoteItemWidgets.Add(item);
        }
        m_selectedQuoteItem = m_quoteItemWidgets.FirstOrDefault();
        m_selectedQuoteItem?.SetActive(true, immediate: true);
    }

    protected override void OnAwake() => m_switchQuoteButton?.Clicked += OnSwitchQuote;

    protected override void OnDestroyed()
    {
        m_switchQuoteButton?.Clicked -= OnSwitchQuote;
        Tweens.Kill(this);
        DeInitialize();
    }

    /// <summary>
    /// The click does not touch the items itself. They change when the progress widget reports its
    /// selection to OnQuoteSelectedEvent.
    /// </summary>
    void OnSwitchQuote() => m_complexLevelProgressWidget?.SelectNextQuote();

    void OnQuoteSelectedEvent(int quoteIndex)
    {
        // An index outside the list is ignored and the current item stays.
        if (m_quoteItemWidgets.ElementAtOrDefault(quoteIndex) is not { } item) return;
        // The old item goes off before the new one comes on, so choosing the same item again
        // leaves it active.
        m_selectedQuoteItem?.SetActive(false, immediate: false);
        m_selectedQuoteItem = item;
        item.SetActive(true, immediate: false);
    }
}
