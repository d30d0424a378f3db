using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>
/// The system opens only web and mail addresses. Any other, as "chapter2", is for the listeners: <see cref="LinkClicked"/> tells it. A click on one that nobody
/// listens to leaves a warning.
/// </summary>
[GenerateParameters, TypeGroup("Interactive"), TypeDescription("Makes text interactive as a clickable link.")]
public partial class LinkModifier : InteractiveModifierBase
{
    /// <summary>What ends an address in a tag, or the tag.</summary>
    const string TagCharacters = ",;<>\"";

    /// <summary>
    /// For ranges that bring none. Without any address a range is no link. In a tag, a semicolon of an address, or a comma between a letter and a number, is written %3B
    /// or %2C; in one that is for the listeners, \; or \,.
    /// </summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] string? url = "";
    [StateProperty(nameof(ApplyAutoOpenUrlChange))] bool autoOpenUrl = true;

    public event Action<string>? LinkClicked, LinkEntered;
    public event Action? LinkExited;

    /// <summary>In a text that is written, a click places the caret, also in a link. With Ctrl or Cmd it follows that, and leaves the caret.</summary>
    internal override bool YieldsPointers => IsTextWritten && !((NativeModifiers)InputState.Current.Modifiers).HasFlag(PlatformKeySemantics.PrimaryModifier);
    internal override bool SharesPointers => false;

    /// <summary>
    /// An address as a tag wants it: there a comma ends it, and a semicolon begins the parameters of another modifier. The web takes the codes of characters for
    /// the same; listeners get what was set.
    /// </summary>
    internal static string? Escape(string? address)
    {
        if (address is null || !address.AsSpan().ContainsAny(TagCharacters)) return address;
        if (IOpener.IsAllowed(address)) return TagCharacters.Aggregate(Unescape(address), static (written, c) => written.Replace(c.ToString(), Uri.HexEscape(c)));
        return IsWhole(',') && IsWhole(ParameterTokenizer.GroupSeparator) ? address : address.Replace(",", @"\,").Replace(";", @"\;");

        bool IsWhole(char separator) => ParameterTokenizer.FindSeparator(address, separator) < 0;
    }

    internal static string Unescape(string written) => written.Replace(@"\,", ",").Replace(@"\;", ";");

    /// <summary>It is read when a link is clicked: only copies of the modifier want to know.</summary>
    void ApplyAutoOpenUrlChange(StateMember member) => MarkRenderDirty(hasRanges: false, member);

    protected override void OnApply(in RangeApplyContext context)
    {
        var range = context.WithParameters(context.Parameters.WithCommasInText(isAddress: true));
        var address = string.IsNullOrEmpty(range.PrimaryValue) ? Param.Url.Resolve(this, range) : range.PrimaryValue;
        if (!string.IsNullOrEmpty(address)) AddRange(range, address);
    }

    protected override void HandleInteraction(RangeInteraction interaction)
    {
        switch (interaction.Kind)
        {
            case RangeInteractionKind.Entered: LinkEntered?.Invoke(interaction.Range.PrimaryValue!); break;
            case RangeInteractionKind.Exited: LinkExited?.Invoke(); break;
            case RangeInteractionKind.Activated: LinkClicked?.Invoke(interaction.Range.PrimaryValue!); break;
        }
    }

    protected override void HandleDefaultAction(RangeInteraction interaction)
    {
        if (!autoOpenUrl || interaction.Kind != RangeInteractionKind.Activated) return;
        var (address, isForListeners) = (interaction.Range.PrimaryValue!, interaction.Handled || interaction.IsHeard || LinkClicked is not null);
        if (!isForListeners || IOpener.IsAllowed(address)) GameHost.Current.Platform.Opener.Open(address);
    }
}
