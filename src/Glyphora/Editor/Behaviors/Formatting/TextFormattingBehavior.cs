/*
 * While enabled, lends its settings and chrome rules to the editor and runs the first fitting
 * shortcut for a key press that has no action yet. OnEnable saves the editor's own settings and
 * OnDisable puts them back. Separately from that, shortcuts and chrome rules are bound to this
 * object as long as it has a change sink, so that changes inside them are passed on.
 */
namespace Halvane;

/// <summary>
/// Makes a field an editor of rich text. Its settings are the editor's of the same names, for as long as it is enabled. What is typed at the edge of
/// a bold word or a heading is plain, unless somebody asks for the style again. Enter ends a heading, also one that was just begun.
/// </summary>
[TypeGroup("Formatting", 1), TypeDescription("Formatting: shortcuts, markup display and paste policy")]
public sealed partial class TextFormattingBehavior : InputBehavior
{
    /// <summary>The first that matches a key and can be run is run.</summary>
    [StateList(nameof(ApplyListChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<TextShortcut> shortcuts = [];

    [StateProperty(nameof(NotifyChanged))] MarkupVisibility markupVisibility;

    [StateList(nameof(ApplyListChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<ChromeRule> markupChrome = [];

    [StateProperty(nameof(NotifyChanged))] bool richPaste = true;
    [StateProperty(nameof(NotifyChanged))] PlainTextPastePolicy plainTextPaste;
    [StateProperty(nameof(NotifyChanged))] TypingMarkupPolicy typingMarkup;
    [StateProperty(nameof(NotifyChanged))] bool arrowKeyEscape = true;

    readonly ReferenceBinding<TextShortcut> boundShortcuts;
    readonly ReferenceBinding<ChromeRule> boundChromeRules;

    Saved<(MarkupVisibility, bool, PlainTextPastePolicy, TypingMarkupPolicy, bool)> saved;

    /// <summary>What the editor has got from here.</summary>
    ChromeRule[] lentChrome = [];

    public TextFormattingBehavior()
    {
        // Both bindings have to exist before the first shortcut is added, because a list change
        // ends in BindLists, which uses them.
        boundShortcuts = new(shortcut => shortcut.SetOwner(this), DisconnectShortcut);
        boundChromeRules = new(rule => rule.SetChangeCallback(NotifyChromeChanged), DisconnectChromeRule);
        Shortcuts.Add(new() { Key = NativeKeyCode.B, Command = new ToggleStyleCommand() });
        Shortcuts.Add(new() { Key = NativeKeyCode.I, Command = Toggle(new ItalicModifier()) });
        Shortcuts.Add(new() { Key = NativeKeyCode.U, Command = Toggle(new UnderlineModifier()) });
        Shortcuts.Add(new() { Key = NativeKeyCode.Backslash, Command = new ClearFormattingCommand() });

        static ToggleStyleCommand Toggle(BaseModifier modifier) => new(null, new ReferencedStyle { Modifier = modifier });
    }

    (MarkupVisibility, bool, PlainTextPastePolicy, TypingMarkupPolicy, bool) EditorSettings
    {
        // The order is the same here, in the setter, in the saved tuple and in the values that
        // OnEnable passes. The two bools could be swapped without a compile error.
        get => (Editable.MarkupVisibility, Editable.RichPaste, Editable.PlainTextPaste, Editable.TypingMarkup, Editable.ArrowKeyEscapesFormatting);
        set => (Editable.MarkupVisibility, Editable.RichPaste, Editable.PlainTextPaste, Editable.TypingMarkup, Editable.ArrowKeyEscapesFormatting) = value;
    }

    /// <summary>
    /// A shortcut's key or shift is passed on as a single value that a copy can take over; a change
    /// of its command is structural.
    /// </summary>
    internal void OnShortcutStructureChanged() => NotifyStructureChanged(Members.Shortcuts);
    internal void OnShortcutChanged(TextShortcut shortcut, StateMember member) => NotifyNestedChanged(shortcut, member);

    /// <summary>
    /// Finds the shortcut's position in the authored list and replays the member on the one at the
    /// same position here. False if the source isn't in that list or this list is too short:
    /// position 2 needs at least three shortcuts here.
    /// </summary>
    protected internal override bool ReplayNestedStateMember(InputBehavior authoredBehavior, IStateMemberReplay source, StateMember member) =>
        (authoredBehavior, source) is (TextFormattingBehavior authored, TextShortcut shortcut) && authored.Shortcuts.IndexOf(shortcut) is >= 0 and var index
        && index < shortcuts.Count && ((IStateMemberReplay)shortcuts[index]).ReplayStateMember(source, member);

    protected override void OnChangeSinkChanged(IInputBehaviorChangeSink? previous, IInputBehaviorChangeSink? current) => BindLists();

    protected override void OnEnable()
    {
        Editable.KeyResolver.Subscribe(Resolve);
        EditorSettings = saved.Capture(EditorSettings, (markupVisibility, richPaste, plainTextPaste, typingMarkup, arrowKeyEscape));
        // Only rules that the editor hasn't got yet are lent and remembered, so that OnDisable
        // leaves the editor's own in place. With rules A and B here and B already there, only A is
        // added and later removed.
        lentChrome = [.. markupChrome.Except(Editable.MarkupChrome)];
        Editable.MarkupChrome.AddRange(lentChrome);
        Editable.RefreshMarkup();
    }

    protected override void OnDisable()
    {
        Editable.KeyResolver.Unsubscribe(Resolve);
        EditorSettings = saved.Restore();
        foreach (var rule in lentChrome) Editable.MarkupChrome.Remove(rule);
        Editable.RefreshMarkup();
    }

    void Resolve(ref KeyResolve press)
    {
        if (press.action is not EditAction.None) return;
        var context = new TextCommandContext(Editable.Selectable);
        foreach (var shortcut in shortcuts)
        {
            // A shortcut without a command, or with one that doesn't apply now, doesn't use up the
            // key: a later one with the same key still gets its turn.
            if (!shortcut.Matches(press.key, press.modifiers) || shortcut.Command is not { } command || !command.IsApplicable(context)) continue;
            command.Execute(context);
            // Marks the press as taken; the check at the top then passes over it.
            press.action = EditAction.Ignore;
            return;
        }
    }

    void BindLists()
    {
        boundShortcuts.Reconcile(HasChangeSink ? shortcuts : null);
        boundChromeRules.Reconcile(HasChangeSink ? markupChrome : null);
    }

    void ApplyListChange(StateMember member)
    {
        BindLists();
        NotifyStructureChanged(member);
    }

    void DisconnectShortcut(TextShortcut shortcut)
    {
        // Another behavior may own the shortcut by now, and its ownership must not be cleared from
        // here.
        if (shortcut.Owner == this) shortcut.SetOwner(null);
    }

    void DisconnectChromeRule(ChromeRule rule)
    {
        if (rule.HasChangeCallback(NotifyChromeChanged)) rule.SetChangeCallback(null);
    }

    void NotifyChromeChanged() => NotifyChanged(default);
}
