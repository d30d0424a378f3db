/*
 * Shows one level from given data, without the rest of the game's screens. The template creates
 * the field, keyboard, hints and counter, hands them to an installer and hangs them under one node
 * together with the screen, whose controllers are injected. Level turns a text into level data,
 * Open starts that level and shows its parts, and Close shuts down the initializer and the panel
 * elements.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Player;

/// <summary>A level of the campaign with nothing around it: the board and the keys.</summary>
public class LevelScreen : UiComponent
{
    [Inject] public EndlessGamePlayInitializer Initializer { get; private set; } = null!;
    [Inject] public BaseFieldController Field { get; private set; } = null!;
    [Inject] public BaseKeyboardController Keyboard { get; private set; } = null!;
    [Inject] public HintController Hints { get; private set; } = null!;
    [Inject] public FieldCounterController Counter { get; private set; } = null!;

    [Inject] EndlessStorageModel Campaign { get; set; } = null!;

    public async Task Open(BaseLevelData level)
    {
        // The first levels leave things out.
        Campaign.Data.CurrentLevelIndex.Value = 23;
        // Awaited first, so that the panel elements and controllers below are set up and shown
        // only once the level has been initialized.
        await Initializer.Init(level);
        foreach (var element in Node.FindAllBelow<IGamePanelElement>())
        {
            element.InitializeGamePanelElement(level, isStartLevel: false);
            element.ShowElement();
        }
        Keyboard.ShowWidget();
        Hints.Show(immediate: true);
        Counter.Show();
    }

    public void Close()
    {
        Initializer.DeInit();
        foreach (var element in Node.FindAllBelow<IGamePanelElement>()) element.DeInitializeGamePanelElement();
    }

    /// <summary>A level that gives every letter of <paramref name="given"/>. The text may have the tags of mechanics.</summary>
    public static BaseLevelData Level(string text, string given)
    {
        // Shared by the calls of Hide, which therefore must see the symbols once each and in
        // order, as Concat takes them.
        var isInTag = false;
        var mask = string.Concat(text.Select(Hide));
        return new EndlessLevelData { LevelVariant = new() { Id = text, LevelTextOriginal = LevelVariant.RemoveTags(text), LevelTextEncrypted = mask } };

        char Hide(char symbol)
        {
            // The closing bracket ends the tag and is itself kept, since it is no letter.
            isInTag = symbol == '<' || isInTag && symbol != '>';
            // Letters are compared in lower case, so given must be lower case too. With "<b>Cat"
            // and "a", the tag and the "a" stay, while "C" and "t" are replaced.
            return isInTag || !char.IsLetter(symbol) || given.Contains(char.ToLowerInvariant(symbol)) ? symbol : LevelVariant.EncryptedSymbol;
        }
    }
}

public abstract class LevelScreenTemplate<T> : Template<T> where T : LevelScreen, new()
{
    protected override Node Build(T screen)
    {
        var field = new FieldTemplate().Create();
        var keyboard = new KeyboardControllerTemplate().Create();
        var (hints, promotion, counter) = (new HintControllerTemplate().Create(), new InAppHintPromotionController(), new FieldCounterControllerTemplate().Create());
        // The installer must get the same instances that stand in the tree, or the injected
        // controllers would not be those on the screen.
        return new Node("Level", rect: UiRect.Fill())
        {
            new ObjectContext(),
            new EndlessGamePlayInstaller
            {
                m_fieldController = field, m_keyboardController = keyboard, m_hintController = hints, m_hintPromotionController = promotion,
                m_fieldCounterController = counter,
            },
            screen,
            new Shape { Color = Kit.Paper },
            promotion,
            field.Node,
            hints.Node,
            keyboard.Node,
            counter.Node,
        };
    }
}
