/*
 * Runs board and input code in a small setting: a started game, a screen that can be clicked, and
 * a container in which the field and the boosters are TestField and TestBoosters. Tests fill those
 * two directly and then act as a player would. Click, Press, Release and Type end in Send, which
 * steps a frame for each event, so a click takes three frames and a key two.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Tests.Ui;

namespace Zarnock.Game.Tests.Play;

/// <summary>A game with a board that tests fill by hand, a player's hand on it, and nothing of a level around it but what a test binds.</summary>
sealed class PlayHost : IDisposable
{
    readonly UiHost m_host = new();

    public PlayHost()
    {
        m_host.Game.Start([.. HalvaneStart.Hooks, .. GlyphoraStart.Hooks]);
        Scene.Active.Add(Screen);
        Container = new(m_host.Container);
        Container.Signals.DeclareGameplaySignals();
        Container.Bind<BaseFieldController>().From(Field);
        Container.Bind<ILevelBoosterCore>().From(Boosters);
    }

    public Container Container { get; }
    public Node Screen { get; } = new("Screen") { new Canvas(), new CanvasRaycaster() };
    public TestField Field { get; } = new();
    public TestBoosters Boosters { get; } = new();
    public List<string> Errors => m_host.Errors;

    public void Step(int frames = 1) => m_host.Step(frames);

    public void Click(Node node)
    {
        Press(node);
        Release(node);
    }

    public void Press(Node node)
    {
        // The pointer gets a frame over the node before the button goes down.
        Send(InputEvent.MouseMove(On(node)));
        Send(InputEvent.MouseDown(On(node)));
    }

    public void Release(Node node) => Send(InputEvent.MouseUp(On(node)));

    public void Type(Key key, KeyModifiers modifiers = 0, string label = "")
    {
        Send(InputEvent.KeyDown(key, modifiers) with { Label = label });
        Send(InputEvent.KeyUp(key));
    }

    public void Send(InputEvent input)
    {
        InputState.Current.Send(input);
        Step();
    }

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// From the centre of the node's own rectangle to world and then to screen coordinates; a node
    /// without a Rect throws.
    /// </summary>
    static Vector2 On(Node node) => UiScreen.ToScreen(node.TransformPoint(new Vector3(node.Rect!.Rect.Center, 0)));
}

/// <summary>Holds the cells that it is told to hold.</summary>
sealed class TestField : BaseFieldController
{
    public List<CellController> Cells { get; } = [];

    /// <summary>
    /// Hands out the list itself, so cells that Fill changes later show up for whoever kept it.
    /// </summary>
    public override List<CellController> GetCellControllers() => Cells;

    public override Task Init(BaseLevelData levelData) => Task.CompletedTask;

    /// <summary>A cell for each letter; those in upper case are solved.</summary>
    public void Fill(string letters)
    {
        Cells.Clear();
        foreach (var letter in letters)
        {
            // Count is read before the cell is added and so is its index: aB gives cell 0 with an
            // open a and cell 1 with a solved b.
            var (index, symbol) = (Cells.Count, char.ToLowerInvariant(letter).ToString());
            Cells.Add(new CellController { Data = new(index, new EncryptedSymbolData(symbol, 1, true), new SymbolData(index, symbol, char.IsUpper(letter))) });
        }
    }
}

sealed class TestBoosters : ILevelBoosterCore
{
    public Dictionary<EGameBoosterType, int> Active { get; } = [];
    public R3.ReactiveCommand<EGameBoosterType> BoosterActivatedCommand { get; } = new();
    /// <summary>
    /// An entry makes a booster active, even one with the number 0; to switch it off, a test
    /// removes the entry.
    /// </summary>
    public bool IsBoosterActive(EGameBoosterType type) => Active.ContainsKey(type);
    public int GetActiveBoosterCount(EGameBoosterType type) => Active.GetValueOrDefault(type);
}
