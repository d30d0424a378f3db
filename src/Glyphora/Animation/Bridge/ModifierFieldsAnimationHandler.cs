/*
 * Keeps one watching action for each modifier field that can invalidate, and runs them all at each
 * Diff. The list is rebuilt whenever the host's style graph changes.
 */
namespace Halvane;

[TypeGroup("Modifier Fields", 1), TypeDescription("Every state field of every modifier on the host.")]
public sealed class ModifierFieldsAnimationHandler : AnimationHandler
{
    readonly List<Action> cells = [];

    protected override void OnBind(GlyphoraBase host)
    {
        host.StyleGraphChanged += Rebuild;
        Rebuild();
    }

    protected override void OnUnbind()
    {
        // Unbind clears Host only after this call, so it can still be unsubscribed from here.
        Host?.StyleGraphChanged -= Rebuild;
        cells.Clear();
    }

    protected override void OnDiff(GlyphoraBase host)
    {
        for (var i = 0; i < cells.Count; i++) cells[i]();
    }

    void Rebuild()
    {
        cells.Clear();
        foreach (var style in Host!.Styles) Collect(style.Modifier);
    }

    void Collect(BaseModifier? modifier)
    {
        foreach (var accessor in (modifier as IStateAccessSource)?.StateAccessors ?? [])
            if (accessor.CanInvalidate) cells.Add(accessor.Watch(modifier!));
        // Children are searched even if the modifier itself offers no accessors; a missing
        // modifier adds nothing.
        foreach (var child in modifier?.Children ?? []) Collect(child);
    }
}
