namespace Zarnock.Engine.UI;

/// <summary>The colours that multiply a control's graphic in each state.</summary>
public record struct ControlColors()
{
    public Color Normal { get; set; } = Color.White;
    public Color Highlighted { get; set; } = new(0.96f, 0.96f, 0.96f);
    public Color Pressed { get; set; } = new(0.85f, 0.85f, 0.85f);
    public Color Selected { get; set; } = new(0.96f, 0.96f, 0.96f);
    public Color Disabled { get; set; } = new(0.8f, 0.8f, 0.8f, 0.5f);

    /// <summary>Seconds from one colour to the next.</summary>
    public float FadeDuration { get; set; } = 0.1f;

    public readonly Color Of(ControlState state) => state switch
    {
        ControlState.Highlighted => Highlighted,
        ControlState.Pressed => Pressed,
        ControlState.Selected => Selected,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
