/*
 * Shows three cards of selectable text and, below them, what was last copied. SelectionTemplate
 * builds the nodes and, while doing so, fills the two fields of SelectionPage. Once enabled, the
 * page waits for the first card's layout, selects a stretch of it, and from then on answers each
 * write to the clipboard by showing its plain text and its HTML.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

/// <summary>Opens with something selected, and tells what the clipboard has got.</summary>
sealed class SelectionPage : UiComponent
{
    /// <summary>
    /// Both fields are set by SelectionTemplate.Build, and OnEnabled reads this one at once, so it
    /// must be filled before the page is enabled.
    /// </summary>
    [Wired] internal GlyphoraSelectable m_first = null!;
    [Wired] internal Glyphora m_copied = null!;

    protected override void OnEnabled()
    {
        GlyphoraClipboard.Written += ShowCopied;
        // The selection waits for a committed layout instead of being made right here.
        m_first.TextComponent!.LayoutCommitted += SelectSome;
    }

    /// <summary>
    /// The event is static and outlives the page; left subscribed, it would keep the page in memory
    /// and go on writing to its text.
    /// </summary>
    protected override void OnDisabled() => GlyphoraClipboard.Written -= ShowCopied;

    void SelectSome()
    {
        // Unsubscribes first, so that later layouts don't bring back this selection after the user
        // has made another.
        m_first.TextComponent!.LayoutCommitted -= SelectSome;
        EventSystem.Current?.Select(m_first.Node);
        // Character 29, counted from 0, is where "always" begins in Log. Words added or removed
        // before it shift what is selected.
        m_first.SetSelection(29, 62);
    }

    void ShowCopied() => m_copied.Text = $"{GlyphoraClipboard.GetText()}\n\n{GlyphoraClipboard.Provider.GetText(ClipboardFormat.Html)}";
}

/// <summary>Texts to select and copy: by dragging, two or three clicks, the second button, the keys, or a finger.</summary>
sealed class SelectionTemplate : Template<SelectionPage>
{
    const string Log = "The ferry left at six, as it always does, and the <b>fog</b> went with it as far as the second buoy.\n\n"
        + "Nobody on board was in a hurry. That is <i>why</i> they took the ferry.";

    /// <summary>
    /// The last word ends in an e and a separate combining accent, two characters that make one
    /// letter. The escape keeps an editor from merging them unseen.
    /// </summary>
    const string Mixed = "Directions turn: שלום means peace. Marks stay on their letters, as in cafe\u0301.";

    static readonly ListMenuTemplate s_menu = new() { Font = Kit.Font(FontWeight.Regular), Paper = Kit.CardColor, Ink = Kit.Ink };

    protected override Node Build(SelectionPage page) => new("Selection", rect: UiRect.Fill())
    {
        page,
        new EventSystemBootstrap(),
        Row(60, 130, Text("Drag, click two or three times, or press the second button. Ctrl+A takes all, Ctrl+C copies.", 36, Kit.SoftInk)),
        Card(200, 520, WithMarkup(Text(Log, 46, Kit.Ink)), out page.m_first),
        Card(760, 300, Text(Mixed, 46, Kit.Ink), out _),
        Card(1100, 360, Text(string.Join('\n', Enumerable.Range(1, 2000).Select(wave => $"Wave {wave} came in.")), 46, Kit.Ink), out _, scrolls: true),
        Row(1520, 60, Text("On the clipboard:", 36, Kit.SoftInk)),
        Row(1590, 680, page.m_copied = Text("Nothing from here yet.", 36, Kit.Ink)),
    };

    static Node Row(float top, float height, Component content) => new("Row", rect: UiRect.Row(height, -top, left: 60, right: 60)) { content };

    /// <summary>
    /// The text sits in a View node inside the card, which gives it its margins and leaves a place
    /// between card and text for the scrolling component.
    /// </summary>
    static Node Card(float top, float height, Glyphora text, out GlyphoraSelectable selectable, bool scrolls = false)
    {
        var view = new Node("View", rect: UiRect.Fill(36, 28, 36, 28))
        {
            new Node("Text", rect: UiRect.Fill()) { text, (selectable = new() { ContextMenuTemplate = s_menu }) },
        };
        // Scrolling belongs to the View around the text, not to the text's own node. The card with
        // 2000 lines in a height of 360 asks for it.
        if (scrolls) view.Add(new GlyphoraDocumentView());
        var card = Row(top, height, new Shape { Color = Kit.CardColor, Corners = 32 });
        card.Add(view);
        return card;
    }

    static Glyphora Text(string content, float size, Color color) => new() { Text = content, FontSize = size, Font = Kit.Font(FontWeight.Regular), Color = color };

    /// <summary>
    /// Changes the text it is given and returns the same one, so that the call fits inside Build's
    /// list. Cards made without it have no b or i tags.
    /// </summary>
    static Glyphora WithMarkup(Glyphora text)
    {
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        return text;
    }
}
