namespace Halvane;

/// <summary>Where somebody reads: the line at the top of the view, however the text is laid out.</summary>
/// <param name="Index">Where the line begins: a code point of the text.</param>
/// <param name="Gone">The share of it that was scrolled past.</param>
/// <param name="IsEnd">The end of the text is meant, wherever that is.</param>
/// <param name="IsInSource">The index counts the UTF-16 units that the text was set to: that text wasn't read yet.</param>
/// <param name="Seen">The same as it was told when it was seen last; null once another text was set.</param>
readonly record struct ReadPlace(int Index, double Gone, bool IsEnd, bool IsInSource = false, SeenPlace? Seen = null);

/// <summary>What a text that is hidden or destroyed still tells of its place: who saves that at the end of the program may ask only then.</summary>
readonly record struct SeenPlace(double Top, double Left, int Codepoint);
