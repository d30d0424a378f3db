/*
 * Shows the keyboard, a hint and the mistake counter as they stand in the middle of a level,
 * without opening one. Build creates the three from their templates, keeps them in the page's
 * fields and nests the counter in its container. OnStart relies on those fields to set the state
 * of the keys, show a hint with a count of 3 and fill the counter.
 */
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

/// <summary>What surrounds the board in a level, as it is in the middle of one.</summary>
sealed class LevelParts : UiComponent
{
    internal Keyboard m_keyboard = null!;
    internal HintController m_hints = null!;
    internal MistakesFieldCounter m_counter = null!;

    protected override void OnStart()
    {
        m_keyboard.Initialize();
        for (var i = 0; i < m_keyboard.Symbols.Length; i++)
        {
            // Button i belongs to symbol i. The loop is bounded by Symbols, so Buttons must be at
            // least as long.
            var (key, symbol) = (m_keyboard.Buttons[i], m_keyboard.Symbols[i]);
            key.InitVisualData(new());
            // Each symbol is looked up in a short string: E and T become Solved, O and A Used, the
            // rest Default. V is among the rest and gets the selection on top.
            key.SetStatus("ET".Contains(symbol) ? EKeyStatus.Solved : "OA".Contains(symbol) ? EKeyStatus.Used : EKeyStatus.Default, forceUpdate: true);
            if (symbol == 'V') key.m_selectedActivity.Activate();
        }

        var hint = m_hints.m_hintBehaviourFactory.m_behaviours[0];
        hint.Node.ActiveSelf = true;
        hint.m_hintCounterWidget.UpdateView(3);

        for (var i = 0; i < 3; i++)
        {
            var mark = m_counter.m_mistakeTemplate.Create();
            m_counter.m_itemsContainer.Add(mark.Node);
            // Of the three marks just the first is a mistake: i = 0 gives true, 1 and 2 give
            // false.
            mark.Init(isMistake: i == 0);
        }
        // Runs after the loop, so that the layout counts all three marks before they are shown.
        m_counter.m_layoutGroup.Recalculate();
        m_counter.ShowImmediate();
    }
}

sealed class LevelPartsTemplate : Template<LevelParts>
{
    protected override Node Build(LevelParts page)
    {
        page.m_keyboard = GameSettings.Get<KeyboardConfig>().GetTemplate(SystemLanguage.English).Create();
        page.m_hints = new HintControllerTemplate().Create();
        page.m_counter = new MistakesFieldCounterTemplate().Create();
        var counter = new FieldCounterControllerTemplate().Create();
        counter.CounterContainer.Node.Add(page.m_counter.Node);
        return new("Level parts", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = Kit.Paper },
            counter.Node,
            page.m_hints.Node,
            Kit.Box(UiRect.Row(page.m_keyboard.OffsetMax.Y, anchor: 0), Kit.KeyboardGround, children: page.m_keyboard.Node),
        };
    }
}
