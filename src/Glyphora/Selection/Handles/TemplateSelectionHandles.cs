/*
 * Puts a text's selection and insertion handles on the screen by borrowing one shared
 * GlyphoraSelectionHandles. Both Show methods go through Present, which resolves and wires the
 * shared object when needed and then claims it by setting PresentationOwner. Hiding, updating and
 * measuring go through Presented, which yields nothing as soon as another text has claimed it.
 * Drags and taps travel back through the Relay methods to this entity's own events. A change of
 * template lets go of the shared object and has the owner bind its handles again.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Shows its owner's selection through the <see cref="GlyphoraSelectionHandles"/> that all texts of one template share. Who showed last has them.</summary>
public sealed partial class TemplateSelectionHandles : SelectableEntity, ISelectionHandles, IInsertionHandle, ITouchHandleBounds
{
    /// <summary>Without one, <see cref="GlyphoraSettings.SelectionHandlesTemplate"/>.</summary>
    [StateProperty(nameof(ChangeInstance))] ITemplate<GlyphoraSelectionHandles>? template;

    /// <summary>
    /// Held from the first successful Present until ReleaseInstance. Others use the same object and
    /// it can be destroyed meanwhile, so a non-null value says neither that it exists nor that it
    /// shows this text: Presented checks both.
    /// </summary>
    [NonSerialized] GlyphoraSelectionHandles? instance;

    public event Action<Vector2>? AnchorDragged, FocusDragged, InsertionHandleDragged;
    public event Action? SelectionHandleDragStarted, SelectionHandleDragEnded, InsertionHandleTapped, InsertionHandleDragStarted, InsertionHandleDragEnded;

    /// <summary>The handles while they show for this one.</summary>
    GlyphoraSelectionHandles? Presented => EngineObject.Exists(instance) && instance.PresentationOwner == this ? instance : null;

    void ISelectionHandles.Show() => Present()?.ShowSelection();
    /// <summary>
    /// Does nothing once another text has claimed the handles, so a late Hide can't take them from
    /// it.
    /// </summary>
    void ISelectionHandles.Hide() => Presented?.HideSelection();
    void IInsertionHandle.Show() => Present()?.ShowInsertion();
    void IInsertionHandle.Hide() => Presented?.HideInsertion();

    public void UpdatePositions() => Presented?.UpdateSelectionPositions();
    public void UpdatePosition() => Presented?.UpdateInsertionPosition();

    public bool TryGetScreenBounds(out Rect bounds)
    {
        bounds = default;
        return Presented is { } handles && handles.TryGetScreenBounds(out bounds);
    }

    protected override void OnAttach() => GlyphoraSettings.Changed += OnSettingsChanged;

    protected override void OnDetach()
    {
        GlyphoraSettings.Changed -= OnSettingsChanged;
        ReleaseInstance();
    }

    GlyphoraSelectionHandles? Present()
    {
        var owner = RequireOwner();
        if (!EngineObject.Exists(instance))
        {
            // A null result isn't remembered: the Show that asked does nothing, and the next one
            // resolves again. The handlers are attached only when an instance is resolved, so
            // showing repeatedly doesn't relay a drag twice.
            if ((instance = TouchPresentation.Resolve(template, GlyphoraSettings.SelectionHandlesTemplate, owner.TextComponent?.Canvas)) is null) return null;
            instance.AnchorDragged += RelayAnchorDragged;
            instance.FocusDragged += RelayFocusDragged;
            instance.SelectionHandleDragStarted += RelaySelectionHandleDragStarted;
            instance.SelectionHandleDragEnded += RelaySelectionHandleDragEnded;
            instance.InsertionHandleDragged += RelayInsertionHandleDragged;
            instance.InsertionHandleTapped += RelayInsertionHandleTapped;
            instance.InsertionHandleDragStarted += RelayInsertionHandleDragStarted;
            instance.InsertionHandleDragEnded += RelayInsertionHandleDragEnded;
        }
        // What another text has left there isn't this one's.
        if (instance.PresentationOwner != this) instance.HideAll();
        (instance.PresentationOwner, instance.Source) = (this, owner);
        return instance;
    }

    void ReleaseInstance()
    {
        if (instance is null) return;
        instance.AnchorDragged -= RelayAnchorDragged;
        instance.FocusDragged -= RelayFocusDragged;
        instance.SelectionHandleDragStarted -= RelaySelectionHandleDragStarted;
        instance.SelectionHandleDragEnded -= RelaySelectionHandleDragEnded;
        instance.InsertionHandleDragged -= RelayInsertionHandleDragged;
        instance.InsertionHandleTapped -= RelayInsertionHandleTapped;
        instance.InsertionHandleDragStarted -= RelayInsertionHandleDragStarted;
        instance.InsertionHandleDragEnded -= RelayInsertionHandleDragEnded;
        // Has to come before the field is cleared, because Presented reads it. The relays are off
        // by now, so nothing that HideAll raises gets to this entity's listeners.
        Presented?.HideAll();
        instance = null;
    }

    void OnSettingsChanged(in StateChange change)
    {
        // A template of its own wins over the project's, so then the setting has no effect here
        // and shown handles stay.
        if (template is null && GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.SelectionHandlesTemplate)) ChangeInstance();
    }

    /// <summary>What is shown goes on in the handles of the new template.</summary>
    void ChangeInstance()
    {
        ReleaseInstance();
        Owner?.RebindHandles();
    }

    void RelayAnchorDragged(Vector2 point) => AnchorDragged?.Invoke(point);
    void RelayFocusDragged(Vector2 point) => FocusDragged?.Invoke(point);
    void RelaySelectionHandleDragStarted() => SelectionHandleDragStarted?.Invoke();
    void RelaySelectionHandleDragEnded() => SelectionHandleDragEnded?.Invoke();
    void RelayInsertionHandleDragged(Vector2 point) => InsertionHandleDragged?.Invoke(point);
    void RelayInsertionHandleTapped() => InsertionHandleTapped?.Invoke();
    void RelayInsertionHandleDragStarted() => InsertionHandleDragStarted?.Invoke();
    void RelayInsertionHandleDragEnded() => InsertionHandleDragEnded?.Invoke();
}
