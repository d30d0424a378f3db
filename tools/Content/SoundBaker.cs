using Zarnock.Engine.Assets;
using Zarnock.Engine.Sound;

namespace Zarnock.Tools.Content;

/// <summary>Sounds as recipes: see <see cref="SoundRecipe"/>.</summary>
sealed class SoundBaker() : Baker("sounds", "*.json")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file => Single("sound", file, () => Bake(file), ".sound"));

    static byte[] Bake(string file)
    {
        var recipe = SettingsBaker.Read<SoundRecipe>(file);
        if (recipe.Layers.Length == 0) throw new ContentMistake(file, 1, "A sound needs a layer.");
        try
        {
            return SoundFile.Write(new Synthesizer(recipe).Play(Path.GetFileNameWithoutExtension(file)));
        }
        catch (FormatException e)
        {
            var note = e.Message.Split('"')[1];
            throw new ContentMistake(file, File.ReadLines(file).TakeWhile(line => !line.Contains(note)).Count() + 1, e.Message);
        }
    }
}
