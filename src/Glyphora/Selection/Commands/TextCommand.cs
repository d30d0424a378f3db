using System.Text;

namespace Halvane;

/// <summary>What platforms have a title of their own for.</summary>
public enum StandardEditCommand { Cut, Copy, Paste, SelectAll, PasteAsPlainText, Share }

/// <summary>One thing that can be done to a selection, from a menu, a button or a shortcut.</summary>
public abstract partial class TextCommand : TextCommandSource
{
    [StateField(nameof(ApplyTitleChange), Owned = true)] ICommandTitle? title;

    protected TextCommand() { }

    protected TextCommand(string? title) => SetTitleState(new FixedCommandTitle(title));

    public string Title => HasOwnTitle ? title!.Text! : DefaultTitle;

    /// <summary>Takes the place of <see cref="DefaultTitle"/>, and of the platform's.</summary>
    public ICommandTitle? CustomTitle { get => title; set => SetTitleState(value); }

    public virtual string DefaultTitle => SentenceCase(GetType().Name, "Command");

    /// <summary>The menu stays open after it.</summary>
    public virtual bool KeepsMenu => false;
    public virtual StandardEditCommand? Standard => null;

    bool HasOwnTitle => !string.IsNullOrEmpty(title?.Text);

    public virtual bool IsApplicable(in TextCommandContext context) => true;

    /// <summary>For a command that toggles: whether it is on.</summary>
    public virtual bool IsActive(in TextCommandContext context) => false;

    public abstract void Execute(in TextCommandContext context);

    /// <summary>Whether a control that is bound to this command can stand for another.</summary>
    public virtual bool Matches(TextCommand? command) => GetType().IsInstanceOfType(command);

    /// <summary>A command that doesn't apply has an entry too: the menu decides whether it is seen.</summary>
    public sealed override void AddEntries(in TextCommandContext context, TextMenuEntries entries)
    {
        var isApplicable = IsApplicable(in context);
        entries.Items.Add(new(this, 0, Title, HasOwnTitle ? null : Standard, KeepsMenu, isApplicable && IsActive(in context), isApplicable));
    }

    public sealed override void RunEntry(in TextCommandContext context, int variant)
    {
        if (IsApplicable(in context)) Execute(in context);
    }

    /// <summary>From "CopyURLCommand" to "Copy URL", and from "SelectAllCommand" to "Select all".</summary>
    public static string SentenceCase(string typeName, string suffix)
    {
        var name = typeName.AsSpan();
        if (name.Length > suffix.Length && name.EndsWith(suffix)) name = name[..^suffix.Length];
        var sentence = new StringBuilder();
        for (var i = 0; i < name.Length; i++)
        {
            var isCapital = i > 0 && char.IsUpper(name[i]);
            var beginsWord = isCapital && i + 1 < name.Length && char.IsLower(name[i + 1]);
            if (beginsWord || isCapital && char.IsLower(name[i - 1])) sentence.Append(' ');
            sentence.Append(beginsWord ? char.ToLowerInvariant(name[i]) : name[i]);
        }
        return sentence.ToString();
    }

    protected override void ObserveNested(bool observe)
    {
        if (observe) title?.Changed += RaiseNestedChanged;
        else title?.Changed -= RaiseNestedChanged;
    }

    void ApplyTitleChange(ICommandTitle? previous, ICommandTitle? current)
    {
        if (IsNestedObserved)
        {
            previous?.Changed -= RaiseNestedChanged;
            current?.Changed += RaiseNestedChanged;
        }
        PublishStateChange(Members.Title);
    }
}
