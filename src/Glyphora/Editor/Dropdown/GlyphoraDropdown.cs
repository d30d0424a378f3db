using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Shows the chosen one of several options, and opens a list to choose from.</summary>
public partial class GlyphoraDropdown : Selectable, IPointerClickHandler, ISubmitHandler, ICancelHandler, IUpdateSelectedHandler
{
    public readonly record struct OptionData(string? Text, Sprite? Image = null)
    {
        readonly string? text = Text is "" ? null : Text;

        public OptionData(Sprite? image) : this(null, image) { }

        public string Text => text ?? "";
    }

    /// <summary>
    /// The list, placed as a child of the dropdown. It has a canvas group and a raycaster, and somewhere in it one
    /// <see cref="GlyphoraDropdownItem"/>, which shows how high a row is and how much room stays above and below the rows.
    /// </summary>
    [StateProperty(nameof(DestroyPopup))] ITemplate<Canvas>? template;

    /// <summary>Covers the screen behind the list, with a canvas and a raycaster of its own, and closes the list when it is clicked.</summary>
    [StateProperty(nameof(DestroyPopup))] ITemplate<Button>? blockerTemplate;

    [StateProperty(nameof(RefreshShownValue))] Glyphora? captionText;
    [StateProperty(nameof(RefreshShownValue))] Image? captionImage;

    /// <summary>Is shown while nothing is chosen. Without one, something always is.</summary>
    [StateProperty(nameof(ApplyOptionsChange))] Graphic? placeholder;

    [StateField(nameof(ApplyValueChange))] int chosen;
    [StateList(nameof(ApplyOptionsChange))] StyledList<OptionData> options = [];

    /// <summary>In seconds.</summary>
    [NumberStateProperty(nameof(ApplyFadeDurationChange), Min = 0, Validator = nameof(ValidateFadeDuration))] float fadeDuration = 0.15f;

    bool suppressNotification;

    public event Action<int>? OnValueChanged;

    /// <summary>The index of the chosen option; -1 for none.</summary>
    public int Value
    {
        get => chosen;
        set => SetChosenState(ClampValue(value));
    }

    public void SetValueWithoutNotify(int value)
    {
        (var wasSuppressed, suppressNotification) = (suppressNotification, true);
        try
        {
            Value = value;
        }
        finally
        {
            suppressNotification = wasSuppressed;
        }
    }

    public void AddOptions(IEnumerable<OptionData> additions) => AddOptions(additions, static option => option);
    public void AddOptions(IEnumerable<string> additions) => AddOptions(additions, static text => new(text));
    public void AddOptions(IEnumerable<Sprite> additions) => AddOptions(additions, static image => new(image));
    public void ClearOptions() => Options.Clear();

    public void RefreshShownValue()
    {
        var isChosen = (uint)chosen < (uint)options.Count;
        GlyphoraDropdownItem.Show(isChosen ? options[chosen] : default, captionText, captionImage);
        if (Exists(placeholder)) placeholder.Enabled = !isChosen;
        for (var i = 0; i < items.Count; i++) items[i].Toggle.SetWithoutNotice(i == chosen);
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button is PointerButton.Primary) Show();
    }

    public void OnSubmit(EventData data) => Show();
    public void OnCancel(EventData data) => Hide();

    /// <summary>Up and down open the list, as they lead through it. Tab and the other arrows lead on to the next control.</summary>
    public override void OnMove(AxisEventData data)
    {
        if (data.Direction is MoveDirection.Up or MoveDirection.Down)
        {
            Show();
            hasSought = IsExpanded;
            if (IsExpanded) return;
        }
        base.OnMove(data);
    }

    /// <summary>A letter opens the list at the option that begins with it.</summary>
    public void OnUpdateSelected(EventData data)
    {
        if (IsExpanded && !closing || !HasTyped) return;
        Show();
        if (IsExpanded && FollowKeys(Math.Max(chosen, 0))) data.Use();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RefreshSelection();
    }

    protected override void OnDisabled()
    {
        DestroyPopup();
        base.OnDisabled();
    }

    static void ValidateFadeDuration(float candidate)
    {
        if (!float.IsFinite(candidate)) throw new ArgumentOutOfRangeException(nameof(candidate), "Fade duration must be finite.");
    }

    void AddOptions<T>(IEnumerable<T> additions, Func<T, OptionData> convert)
    {
        ArgumentNullException.ThrowIfNull(additions);
        Options.ReplaceAll(options.Concat(additions.Select(convert)));
    }

    int ClampValue(int value) => options.Count == 0 ? -1 : Math.Clamp(value, Exists(placeholder) ? -1 : 0, options.Count - 1);

    /// <summary>A value that has to move because the options are others is nobody's choice.</summary>
    void RefreshSelection()
    {
        SetValueWithoutNotify(chosen);
        RefreshShownValue();
    }

    void ApplyValueChange()
    {
        RefreshShownValue();
        if (!suppressNotification) OnValueChanged?.Invoke(chosen);
    }

    void ApplyOptionsChange()
    {
        var wasOpen = IsExpanded && !closing;
        DestroyPopup();
        RefreshSelection();
        if (wasOpen) Show();
    }
}
