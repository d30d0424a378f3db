namespace Zarnock.Game.Screens;

/// <summary>Kept for its name: what is solved comes in a <see cref="Levels.LevelVariant"/>. A saying, who said it, and what it is about.</summary>
public sealed class Quote
{
    public Quote() { }
    public Quote(string text) => Text = text;
    public Quote(Quote other) => (Text, Author, Category) = (other.Text, other.Author, other.Category);

    public string Text { get; set; } = "";
    public string Author { get; set; } = "";
    public string Category { get; set; } = "";
}
