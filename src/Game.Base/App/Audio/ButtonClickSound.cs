using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.App;

/// <summary>Gives the button beside it a sound. A <see cref="UIButtonWidget"/> has one already.</summary>
public sealed class ButtonClickSound(string soundName) : Component
{
    Button? m_button;

    [Inject(Optional = true)] IAudioManager? AudioManager { get; set; }

    public ButtonClickSound() : this("button") { }

    protected override void OnAwake()
    {
        m_button = GetComponent<Button>();
        if (m_button is not null) m_button.Clicked += Play;
    }

    protected override void OnDestroyed()
    {
        if (m_button is not null) m_button.Clicked -= Play;
    }

    void Play() => AudioManager?.PlaySound(soundName).Forget();
}
