using System.Globalization;
using System.Numerics;
using Halvane;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

/// <summary>A word that looks like those of the board and solves itself, to show how a mechanic works.</summary>
sealed class DemoWord
{
    public const float CellWidth = 92, Height = 190;

    readonly Glyphora[] m_letters, m_numbers;

    /// <param name="numbers">Those of the letters, in their order.</param>
    public DemoWord(string word, params int[] numbers)
    {
        (m_letters, m_numbers) = (new Glyphora[word.Length], new Glyphora[word.Length]);
        Cells = [.. word.Select((letter, i) => new Node("Cell", rect: UiRect.Box(CellWidth, Height, (i - (word.Length - 1) / 2f) * CellWidth))
        {
            Kit.Text(letter.ToString(), 82, out m_letters[i], FontWeight.Bold, rect: UiRect.Box(CellWidth, 110, 0, 34)),
            Kit.Box(UiRect.Box(62, 7, 0, -22), Kit.Line, Corners.Round),
            Kit.Text(numbers[i].ToString(CultureInfo.InvariantCulture), 42, out m_numbers[i], FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(CellWidth, 56, 0, NumberY)),
        })];
        Node = new Node("Word", rect: UiRect.Box(word.Length * CellWidth, Height)) { Cells };
    }

    /// <summary>Where a number stands in its cell.</summary>
    public const float NumberY = -60;

    public Node Node { get; }
    public Node[] Cells { get; }

    /// <summary>Nothing is found yet.</summary>
    public void Reset()
    {
        foreach (var letter in m_letters) letter.Color = Kit.Ink.WithAlpha(0);
        foreach (var number in m_numbers) number.Color = Kit.SoftInk;
    }

    public void HideNumber(int index) => m_numbers[index].Color = Kit.SoftInk.WithAlpha(0);

    public Tween ShowNumber(int index) => m_numbers[index].FadeTo(1, 0.3f);

    /// <summary>The letter jumps onto its line.</summary>
    public Sequence Solve(int index)
    {
        var letter = m_letters[index];
        return new Sequence()
            .Append(() =>
            {
                letter.Color = Kit.Teal;
                letter.Node.LocalScale = new Vector3(0.6f);
            })
            .Append(letter.Node.ScaleTo(1, 0.25f).SetEase(TweenEase.OutBack))
            .AppendPause(0.15f)
            .Append(letter.ColorTo(Kit.Ink, 0.25f));
    }
}
