using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

/// <summary>What surrounds the board in a level, as it is in the middle of one.</summary>
sealed class LevelParts : UiComponent
{
    internal Keyboard m_keyboard = null!;

    protected override void OnStart()
    {
        m_keyboard.Initialize();
        foreach (var key in m_keyboard.Buttons) key.InitVisualData(new());
        for (var i = 0; i < m_keyboard.Symbols.Length; i++)
            m_keyboard.Buttons[i].SetStatus("ET".Contains(m_keyboard.Symbols[i]) ? EKeyStatus.Solved : "OA".Contains(m_keyboard.Symbols[i]) ? EKeyStatus.Used : EKeyStatus.Default, forceUpdate: true);
        m_keyboard.Buttons[21].m_selectedActivity.Activate();
    }
}

sealed class LevelPartsTemplate : Template<LevelParts>
{
    protected override Node Build(LevelParts page) => new("Level parts", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.Paper },
        Kit.Box(UiRect.Row(560, anchor: 0), Kit.KeyboardGround, children:
            (page.m_keyboard = GameSettings.Get<KeyboardConfig>().GetTemplate(SystemLanguage.English).Create()).Node),
    };
}
