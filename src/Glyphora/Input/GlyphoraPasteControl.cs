using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

public enum PasteControlDisplayMode { IconAndLabel, IconOnly, LabelOnly }

public enum PasteControlCornerStyle { Capsule, Dynamic, Fixed, Small }

/// <summary>Pastes into an editor when a button is pressed.</summary>
public sealed partial class GlyphoraPasteControl : Component
{
    /// <summary>Without one, the editor on this node or above it.</summary>
    [StatePassive] GlyphoraEditable? target;

    /// <summary>Without one, the first button on this node or below it.</summary>
    [StateProperty(nameof(ApplyFallbackButtonChange))] Button? fallbackButton;

    // The look of a paste control that the platform draws. No desktop has one.
    [StatePassive] PasteControlDisplayMode displayMode = PasteControlDisplayMode.IconAndLabel;
    [StatePassive] PasteControlCornerStyle cornerStyle = PasteControlCornerStyle.Capsule;

    bool controlBound;

    /// <summary>A paste has been started, whatever the clipboard holds.</summary>
    public event Action? Pasted;

    public GlyphoraEditable? Target { get => target; set => target = value; }
    public PasteControlDisplayMode DisplayMode { get => displayMode; set => displayMode = value; }
    public PasteControlCornerStyle CornerStyle { get => cornerStyle; set => cornerStyle = value; }

    public void TriggerPaste()
    {
        if (!Exists(target)) return;
        target.Paste();
        Pasted?.Invoke();
    }

    protected override void OnEnabled()
    {
        if (!Exists(target)) target = Node.FindAbove<GlyphoraEditable>();
        if (!Exists(fallbackButton)) FallbackButton = Node.FindBelow<Button>(inactive: true);
        controlBound = true;
        ApplyFallbackButtonChange(null, fallbackButton);
    }

    protected override void OnDisabled()
    {
        ApplyFallbackButtonChange(fallbackButton, null);
        controlBound = false;
    }

    void ApplyFallbackButtonChange(Button? previous, Button? current)
    {
        if (!controlBound) return;
        previous?.Clicked -= TriggerPaste;
        current?.Clicked += TriggerPaste;
    }
}
