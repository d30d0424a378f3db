using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Placeholder"), TypeDescription("Show the target text while the field is empty; its node stays active")]
public sealed partial class PlaceholderDecorator : FieldDecorator
{
    [StateProperty(nameof(ApplyTargetChange))] GlyphoraBase? target;

    GlyphoraBase? watchedTarget;
    string? observedPlaceholder;

    /// <summary>A field of the platform's own shows this too.</summary>
    public string? PlaceholderText => EngineObject.Exists(target) ? target.Text : null;

    protected override void OnAttach()
    {
        (watchedTarget, observedPlaceholder) = (target, PlaceholderText);
        if (!EngineObject.Exists(target)) return;
        target.DirtyFlagsChanged += OnTargetDirty;
        // A form may be built field by field, and the text comes to its node later.
        if (target.IsAttached) target.Node.ActiveSelf = true;
    }

    protected override void OnFieldState(in FieldState state) => Show(state.IsEmpty);

    protected override void OnDetach()
    {
        watchedTarget?.DirtyFlagsChanged -= OnTargetDirty;
        Show(!IsLeftWithText);
        watchedTarget = null;
    }

    void Show(bool isVisible)
    {
        if (EngineObject.Exists(watchedTarget)) watchedTarget.IsVisible = isVisible;
    }

    void OnTargetDirty(GlyphoraDirty flags)
    {
        if ((flags & GlyphoraDirty.Text) == 0 || PlaceholderText == observedPlaceholder) return;
        observedPlaceholder = PlaceholderText;
        InvalidateInputSessionConfiguration();
    }

    void ApplyTargetChange(StateMember member, GlyphoraBase? previous, GlyphoraBase? current)
    {
        // A field that is switched off has left it hidden.
        if (!IsEnabled && EngineObject.Exists(previous)) previous.IsVisible = true;
        NotifyChanged(member);
        InvalidateInputSessionConfiguration();
    }
}
