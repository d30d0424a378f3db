using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Player;

/// <summary>Somebody who types a text as it is written: with its spaces and signs, and Shift for its capitals.</summary>
public static class Typist
{
    /// <param name="framesPerSecond">Fewer than letters are those of a slow computer, which gets several letters at once.</param>
    public static void Type(this GameHost game, string text, double lettersPerSecond, double framesPerSecond = 15)
    {
        var (frame, due) = (1 / framesPerSecond, 0d);
        foreach (var sign in text)
        {
            var key = KeyOf(sign);
            var label = char.IsLetter(sign) ? $"{char.ToLowerInvariant(sign)}" : "";
            InputState.Current.Send(InputEvent.KeyDown(key, char.IsUpper(sign) ? KeyModifiers.Shift : 0) with { Label = label });
            InputState.Current.Send(InputEvent.KeyUp(key));
            for (due += 1 / lettersPerSecond; due > frame / 2; due -= frame) game.Step(frame);
        }
        game.Step(frame);
    }

    static Key KeyOf(char sign) => sign switch
    {
        ' ' => Key.Space,
        // A Russian keyboard has letters where others have signs, and its signs on keys without letters.
        _ when Terms.CurrentLanguage == "Russian" && char.IsPunctuation(sign) => Key.Slash,
        '.' => Key.Period,
        ',' => Key.Comma,
        '\'' => Key.Quote,
        '?' => Key.Slash,
        ';' or ':' => Key.Semicolon,
        '-' => Key.Minus,
        _ => char.IsAsciiLetter(sign) ? Key.A + (char.ToLowerInvariant(sign) - 'a') : Key.None,
    };
}
