/*
 * Puts the selected text into a search address and has the platform open it. The address is the
 * command's own or, without one, built from the host in the settings; with neither, the command
 * doesn't apply.
 */
using Zarnock.Engine.Loop;

namespace Halvane;

[TypeDescription("Open a web search — or any address — for the selected text")]
public sealed partial class SearchWebCommand : TextCommand
{
    const int MaxQueryLength = 1000;
    const string Placeholder = "{0}";

    /// <summary>Without one, the search of <see cref="GlyphoraSettings.SearchHost"/>.</summary>
    [StatePassive] string? searchUrl;

    public SearchWebCommand() { }

    /// <param name="title">What the menu says.</param>
    /// <param name="searchUrl">An address in which {0} stands for the selected text.</param>
    public SearchWebCommand(string? title, string searchUrl) : base(title) => this.searchUrl = searchUrl?.Contains(Placeholder) == true
        ? searchUrl
        : throw new ArgumentException("The search address needs a {0} placeholder for the selected text.", nameof(searchUrl));

    string? Address => searchUrl ?? (GlyphoraSettings.SearchHost is { Length: > 0 } host ? $"https://{host}/search?q={Placeholder}" : null);

    public override bool IsApplicable(in TextCommandContext context) => context.CanCopy && Address is not null;

    /// <summary>
    /// Compares the addresses in effect, so a command that relies on the settings matches one that
    /// spells out the same address.
    /// </summary>
    public override bool Matches(TextCommand? command) => command is SearchWebCommand other && other.Address == Address;

    public override void Execute(in TextCommandContext context)
    {
        // IsApplicable only asks whether there is an address, so the placeholder is checked here,
        // before anything is opened.
        if (Address is not { } address || !address.Contains(Placeholder))
            throw new InvalidOperationException($"SearchWebCommand needs a search address with a {Placeholder} placeholder; '{Address}' has none.");
        var query = context.Selectable.GetSelectedText().AsSpan().Trim();
        // The limit counts UTF-16 units. If unit 999 is the first half of a surrogate pair, the
        // cut falls before it, at 999 instead of 1000, as half a pair is no character.
        if (query.Length > MaxQueryLength) query = query[..(char.IsHighSurrogate(query[MaxQueryLength - 1]) ? MaxQueryLength - 1 : MaxQueryLength)];
        // Escaping keeps the text within the query: "a&b" becomes "a%26b" and starts no second
        // parameter.
        GameHost.Current.Platform.Opener.Open(address.Replace(Placeholder, Uri.EscapeDataString(query)));
    }
}
