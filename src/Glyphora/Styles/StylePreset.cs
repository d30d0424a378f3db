using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Styles to be used by many texts. Each works with its own copies, which follow the changes made here.</summary>
public sealed partial class StylePreset : DataAsset, IStyleChangeSink
{
    [StateList(nameof(ApplyStylesChange), Validator = nameof(ValidateStyles), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<Style> styles = [];

    readonly ReferenceBinding<Style> boundStyles;

    public StylePreset() => boundStyles = new(style => style.SetChangeSink(this), Disconnect);

    /// <summary>Raised for every change of the list and of the styles in it.</summary>
    public event StylePresetChangedHandler? DeltaChanged;

    /// <summary>The number of changes so far.</summary>
    public int Version { get; private set; }

    /// <summary>Copies for one text, as yet without anybody who is told of changes.</summary>
    public static Style[] CreateRuntimeStyles(StylePreset? source)
    {
        if (!EngineObject.Exists(source)) throw new ArgumentNullException(nameof(source));
        Style.ValidateCollection(source.styles, nameof(styles));
        var context = new StateCopyContext();
        return [.. source.styles.Select(context.Copy)!];
    }

    public void MarkStyleChanged(in StylePresetChange change)
    {
        Version++;
        DeltaChanged?.Invoke(this, in change);
    }

    protected override void OnEnabled()
    {
        Style.ValidateCollection(styles, nameof(styles));
        boundStyles.Reconcile(styles);
    }

    protected override void OnDisabled() => boundStyles.Clear();

    static void ValidateStyles(in StateListMutation<Style> mutation) => Style.ValidateCollection(in mutation);

    void ApplyStylesChange(in StateListMutation<Style> mutation)
    {
        if (IsEnabled) boundStyles.Reconcile(styles);
        var style = mutation.TryGetCurrentItem(out var placed) ? placed : mutation.PreviousItem;
        MarkStyleChanged(new(
            mutation.ChangeKind, style, null, null, GlyphoraDirty.Text, null, default, Structural: true, mutation.AffectedIndex,
            mutation.DestinationIndex));
    }

    void Disconnect(Style style)
    {
        if (style.ChangeSink == this) style.SetChangeSink(null);
    }
}

public delegate void StylePresetChangedHandler(StylePreset preset, in StylePresetChange change);
