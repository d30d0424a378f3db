using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Halvane;

// While it is enabled, the editor has taken over its text component and its selectable.
partial class GlyphoraEditable
{
    /// <summary>The text component that shows the document; null while the editor isn't set up.</summary>
    internal GlyphoraBase? Host { get; private set; }

    /// <summary>Disabled while editing: taking down has to wait until that has ended.</summary>
    bool disablePending;
    bool isAwake;

    /// <summary>The text component's own text when the editor took it over, which it does once.</summary>
    string? takenText;

    /// <summary>Where the text is read, while it changes hands.</summary>
    ReadPlace? readPlace;

    /// <summary>The text, and where it is read; null where nobody has scrolled.</summary>
    internal (ReadPlace Place, string Text)? NoteReader() => Host is { Viewport.Reader: { } place } text
        ? (place with { Index = text.CodepointOf(place), IsInSource = false }, ViewText.ToString())
        : null;

    /// <summary>Another text was set: who reads goes on where he was, if that is in it, or else begins anew.</summary>
    internal void FollowReader((ReadPlace, string)? reader)
    {
        if (reader is not var (place, before) || Host is not { } text) return;
        var now = ViewText.ToString();
        if (TextSource.Follow(before, Utf16.IndexOfCodepoint(before, place.Index), now) is not { } found)
        {
            text.BeginAnew();
            return;
        }
        text.Viewport.Reader = readPlace = place with { Index = Utf16.CountCodepoints(now.AsSpan(0, found)) };
    }

    internal AttributeParser? Parser => TextComponent?.AttributeParser;

    protected override void OnAttached()
    {
        if (TextComponent is not null) MeetText();
    }

    /// <summary>Whoever fills a page that isn't shown yet may search and change it: the text is read as soon as there is somebody who knows its markup.</summary>
    internal void MeetText()
    {
        TextComponent!.StyleGraphChanged += ReadUnseen;
        ReadUnseen();
        if (CharCount > 0) RefreshSwitchedOff();
    }

    void ReadUnseen()
    {
        if (isAwake || !document.IsInitialized) return;
        PrepareParser();
        edits.FollowStyles(Text);
    }

    /// <summary>A text that isn't shown has let go of what reads markup, or never had it.</summary>
    void PrepareParser()
    {
        if (Host is null) TextComponent?.EnsureAttributeParserCreated();
    }

    protected override void OnEnabled()
    {
        if (disablePending)
        {
            (disablePending, readPlace) = (false, null);
            return;
        }
        if (TextComponent is not { } text)
        {
            Log.Error($"[GlyphoraEditable] '{Name}': {nameof(GlyphoraBase)} is missing on the same node. The editor is disabled.", this);
            Enabled = false;
            return;
        }

        Host = text;
        if (document.IsInitialized && takenText is not null && takenText != text.Text) text.WarnOfEditor();
        takenText = text.Text;
        // Short texts are scrolled only by an editor.
        var taken = text.MaxDocumentTop > 0 ? text.Viewport.Reader : null;
        if (taken is { } read)
        {
            text.ReadNow(withLines: false);
            taken = read with { Index = text.ToSnapshot(new(text.CodepointOf(read), 0)).start, IsInSource = false };
        }
        text.IsDocumentHost = text.MeasureTrailingWhitespace = true;
        text.EnsureAttributeParserCreated();
        OnStyleGraphChanged();
        if (taken is { } place) readPlace = place with { Index = markupView.FromDocument(place.Index) };
        text.StyleGraphChanged += OnStyleGraphChanged;
        text.ReleasingStyles += WriteMarkup;
        text.Reading += frame.ShowText;
        text.Committed += frame.OnCommitted;
        text.PointerEntered += OnPointerEntered;
        text.PointerExited += OnPointerExited;
        text.RenderPositionChanged += OnRenderPositionChanged;
        text.ViewportChanged += OnViewportChanged;
        text.ViewportResized += OnViewportResized;
        caretRenderer?.BindViewport(text as Glyphora);
        AttachSelectable();
        GlyphoraFocusable.Sync(Node);
        GameHost.Current.PauseChanged.Add(OnPauseChanged);
        GameHost.Current.FocusChanged.Add(OnFocusChanged);

        MarkTextDirty();
        behaviorRunner.Start();
        SyncChromeModifiers();
        // Selected while it was hidden, it has not heard of that.
        if (EventSystem.Current?.SelectedNode == Node) Activate();
    }

    protected override void OnDisabled()
    {
        Cursors.Clear(this);
        if (Host is not null) readPlace = Host.Viewport.Reader;
        if (!IsActive)
        {
            // Who selected it before has not asked for it to be edited when it is shown again.
            if (!Node.ActiveInHierarchy) Defocus();
            CompleteDisable();
        }
        else
        {
            disablePending = true;
            // What stays selected would not hear the next selection, and be deaf once it is enabled again.
            Defocus();
        }
    }

    protected override void OnDestroyed() => turn.Abort();

    protected override void OnRectSizeChanged()
    {
        if (Host is null) return;
        RequestSelectionUpdate();
        NotifyGeometryChanged();
    }

    protected override void OnAwake()
    {
        isAwake = true;
        TextComponent?.StyleGraphChanged -= ReadUnseen;
        if (CharCount > 0 && !Enabled) RefreshSwitchedOff();
    }

    /// <summary>
    /// The document is another one though the editor is switched off: it takes the text over for a moment, to have that and what stands around it follow. One that is
    /// only hidden does so once it is shown.
    /// </summary>
    internal void RefreshSwitchedOff()
    {
        if (Host is not null || IsDestroyed || TextComponent is not { } text) return;
        text.Viewport.Reset();
        readPlace = null;
        if (Enabled || !isAwake)
        {
            LendText(text);
            return;
        }
        OnEnabled();
        CompleteDisable();
    }

    /// <summary>Whoever looks for places in the text needn't wait until it is shown. A password isn't masked yet, and stays here.</summary>
    void LendText(GlyphoraBase text)
    {
        var all = Behaviors.Concat(BehaviorPresets.SelectMany(static preset => preset.Behaviors));
        if (!all.Any(static behavior => behavior is PasswordBehavior)) text.SetText(Text);
    }

    void CompleteDisable()
    {
        if (Host is not { } text) return;
        var shown = IsMasked ? string.Concat(Enumerable.Repeat(new Rune(DisplayMaskCodepoint), document.Text.CodepointCount)) : Text;
        var given = readPlace;
        // With its markup, the text has other places.
        if (given is { } place && !IsMasked && !document.Annotations.IsEmpty)
            given = place with { Index = SourceMap.At(document.BuildProjection().Insertion, markupView.ToDocument(place.Index)), IsInSource = true };
        behaviorRunner.Stop();
        styleEdits.DiscardForTyping();
        markupView.Exit();
        chromeStyles.Release();
        frame.Leave();
        Host = null;

        GameHost.Current.PauseChanged.Remove(OnPauseChanged);
        GameHost.Current.FocusChanged.Remove(OnFocusChanged);
        text.StyleGraphChanged -= OnStyleGraphChanged;
        text.ReleasingStyles -= WriteMarkup;
        text.Reading -= frame.ShowText;
        text.Committed -= frame.OnCommitted;
        text.PointerEntered -= OnPointerEntered;
        text.PointerExited -= OnPointerExited;
        text.RenderPositionChanged -= OnRenderPositionChanged;
        text.ViewportChanged -= OnViewportChanged;
        text.ViewportResized -= OnViewportResized;
        text.IsDocumentHost = text.MeasureTrailingWhitespace = false;
        text.Projection = new();
        if (Exists(text))
        {
            text.ClearDocumentView();
            // A field that is switched off still says what was written in it.
            text.SetText(shown);
            text.Viewport.Reader = given;
        }
        caretRenderer?.BindViewport(null);
        DetachSelectable();
        if (Exists(Node)) GlyphoraFocusable.Sync(Node);
    }

    void AttachSelectable()
    {
        TextComponent!.DocumentToRendered = markupView.ToRendered;
        (Selectable.editingLayer, Selectable.document, Selectable.visibleToSource, Selectable.copyOverride) = (this, this, markupView.FromRendered, Copy);
        Selectable.SelectionChanged += OnSelectableSelectionChanged;
    }

    void DetachSelectable()
    {
        TextComponent?.DocumentToRendered = null;
        var selectable = selectableCache!;
        (selectable.editingLayer, selectable.document, selectable.visibleToSource, selectable.copyOverride) = (null, null, null, null);
        selectable.SelectionChanged -= OnSelectableSelectionChanged;
    }

    /// <summary>Without the styles, nobody could tell what needs an escape.</summary>
    void WriteMarkup() => _ = Text;

    /// <summary>Reads the markup anew: with other styles it means something else.</summary>
    void OnStyleGraphChanged()
    {
        edits.FollowStyles(Host!.Text);
        if (MarkupVisibility is not MarkupVisibility.Hidden) markupView.Enter();
    }

    void OnPointerEntered(TextPointerEvent pointer) => Cursors.Set(this, CursorType.Text);
    void OnPointerExited(TextPointerEvent pointer) => Cursors.Clear(this);

    void OnFocusChanged(bool hasFocus) => OnPauseChanged(!hasFocus);

    void OnPauseChanged(bool isPaused)
    {
        if (isPaused && IsEditing) RequestCompositionCommit(null);
    }
}
