using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.App;

/// <summary>Lets the button beside it click. One with a <see cref="UIButtonWidget"/> does so already, or is not to.</summary>
public sealed class ButtonClickSound : Component
{
    Button? m_button;

    [Inject(Optional = true)] VibrationController? VibrationController { get; set; }

    protected override void OnAwake()
    {
        m_button = GetComponent<Button>();
        if (m_button is not null) m_button.Clicked += Play;
    }

    protected override void OnDestroyed()
    {
        if (m_button is not null) m_button.Clicked -= Play;
    }

    void Play()
    {
        if (GetComponent<UIButtonWidget>() is null) VibrationController?.PlayVibration(VibrationTrigger.ButtonTap);
    }
}
