/*
 * Shows a row of dots for several quotes and moves the selection on, after a pause or by a click.
 * Initialize spawns the dots and selects the first without raising the event; ShowWidget then
 * starts the timer. Timer and click both end in OnQuoteSelected, which starts the timer anew, so
 * the quotes go round until DeInitialize kills the sequence. With one quote or none the node is
 * switched off and nothing is spawned.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>Leads through the sayings of several stages that are too long for one card: by itself, or as the player chooses.</summary>
public sealed class ComplexLevelProgressQuoteWidget : UiComponent
{
    [Wired] internal UiRect m_buttonsContainer = null!;
    internal ITemplate<ComplexLevelProgressQuoteButtonWidget> m_buttonTemplateWidget = Template.Of<ComplexLevelProgressQuoteButtonTemplate>();
    internal float m_autoChangeQuoteDelay = 2;

    readonly List<ComplexLevelProgressQuoteButtonWidget> m_spawnedButtons = [];
    ComplexLevelProgressQuoteButtonWidget? m_selectedButton;
    int m_selectedButtonIndex = -1;
    Sequence? m_changeSequence;
    bool m_canShow;

    public event Action<int>? OnQuoteSelectedEvent;

    [Inject] Container Container { get; set; } = null!;

    public void Initialize(int count)
    {
        // Removes the buttons and the timer of an earlier call, so that Initialize can be used
        // again with another count.
        DeInitialize();
        m_canShow = Node.ActiveSelf = count > 1;
        if (!m_canShow) return;
        for (var i = 0; i < count; i++)
        {
            var button = Container.Instantiate(m_buttonTemplateWidget, m_buttonsContainer.Node);
            button.OnButtonClick += OnQuoteSelected;
            button.Initialize(i);
            button.SetSelected(false, immediate: true);
            // Spreads the dots from edge to edge: three on a width of 200 stand at 0, 100 and 200.
            // The return above for a count of 1 or less keeps the divisor from being 0.
            button.SetPosition(new(i / (count - 1f) * m_buttonsContainer.Width, 0));
            m_spawnedButtons.Add(button);
        }
        SelectQuoteButton(0, immediate: true);
    }

    public void DeInitialize()
    {
        m_changeSequence?.Kill();
        foreach (var button in m_spawnedButtons)
        {
            button.OnButtonClick -= OnQuoteSelected;
            button.Node.Destroy();
        }
        m_spawnedButtons.Clear();
        (m_selectedButton, m_selectedButtonIndex) = (null, -1);
    }

    public void ShowWidget()
    {
        if (m_canShow) StartAutoChangeQuoteSequence();
    }

    /// <summary>
    /// Wraps round at the end: with three buttons, index 2 leads to 0. An empty list also gives 0,
    /// which OnQuoteSelected turns away.
    /// </summary>
    public void SelectNextQuote() => OnQuoteSelected(m_selectedButtonIndex + 1 < m_spawnedButtons.Count ? m_selectedButtonIndex + 1 : 0);

    protected override void OnDestroyed() => DeInitialize();

    void SelectQuoteButton(int quoteIndex, bool immediate)
    {
        // Nothing is selected on the first call after Initialize. If the same button is chosen
        // again, it is deselected and selected in turn, and the second call kills the sequence of
        // the first.
        m_selectedButton?.SetSelected(false, immediate);
        (m_selectedButton, m_selectedButtonIndex) = (m_spawnedButtons[quoteIndex], quoteIndex);
        m_selectedButton.SetSelected(true, immediate);
    }

    void StartAutoChangeQuoteSequence()
    {
        m_changeSequence?.Kill();
        m_changeSequence = new Sequence(this).AppendPause(m_autoChangeQuoteDelay).Append(SelectNextQuote);
    }

    /// <summary>After a choice of the player, too, the next saying takes its full time.</summary>
    void OnQuoteSelected(int quoteIndex)
    {
        // SelectNextQuote can be called from outside before any button exists, and index 0 would
        // then throw.
        if (m_spawnedButtons.Count == 0) return;
        SelectQuoteButton(quoteIndex, immediate: false);
        // Started before the listeners are told, so that a listener that calls DeInitialize kills
        // the new sequence as well.
        StartAutoChangeQuoteSequence();
        OnQuoteSelectedEvent?.Invoke(quoteIndex);
    }
}
