namespace Halvane;

/// <summary>Asks for a field of the platform's own over the editor, where the platform has such. The editor's document stays the true text.</summary>
[TypeGroup("Native", 2), TypeDescription("Render an authoritative Glyphora document through a native field presenter")]
public sealed partial class NativeFieldOverlayBehavior : InputBehavior
{
    public const string SystemPresenter = "system";

    /// <summary>Who draws the field.</summary>
    [StateProperty(nameof(NotifyChanged))] string? presenterId = SystemPresenter;

    /// <summary>What the platform knows the field by.</summary>
    [StateProperty(nameof(NotifyChanged))] string? identifier;

    /// <summary>Is handed to the presenter unread.</summary>
    [StateProperty(nameof(NotifyChanged))] string? presenterData;

    internal NativeFieldPresentationState Capture(string? placeholder) =>
        new(string.IsNullOrWhiteSpace(presenterId) ? SystemPresenter : presenterId.Trim(), placeholder, identifier, presenterData);

    protected override void OnEnable() => InvalidateInputSessionConfiguration();
    protected override void OnDisable() => InvalidateInputSessionConfiguration();
}
