/*
 * Turns each recipe file into a sampled sound and adds one settings file that lists them all with
 * name, length and whether they loop. Plan makes the jobs; both kinds go through Read, which
 * refuses a recipe without layers, and Bake hands the recipe to Synthesizer and SoundFile.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Sound;
using Zarnock.Game.App;

namespace Zarnock.Tools.Content;

/// <summary>Sounds as recipes: see <see cref="SoundRecipe"/>. All of them are listed for the game, which calls each by its file's name.</summary>
sealed class SoundBaker() : Baker("sounds", "*.json")
{
    const string Address = nameof(AudioDatabase), BakedList = $"settings/{Address}.json";

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Count == 0 ? [] :
    [
        .. files.Select(file => Single("sound", file, () => Bake(file), ".sound")),
        new(BakedList, files, () => [new(new AssetEntry { Address = Address, Kind = "settings", File = BakedList }, List(files))]),
    ];

    static byte[] List(IReadOnlyList<string> files)
    {
        var sounds = files.Select(file => (Name: Path.GetFileNameWithoutExtension(file), Recipe: Read(file)))
            .Select(sound => new { audioClipName = sound.Name, audioClip = sound.Name, length = sound.Recipe.Seconds, loop = sound.Recipe.Loop > 0 });
        return System.Text.Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(new { audioClips = sounds }));
    }

    static SoundRecipe Read(string file)
    {
        var recipe = SettingsBaker.Read<SoundRecipe>(file);
        // SoundRecipe.Seconds takes the maximum over the layers, which throws on an empty array.
        return recipe.Layers.Length > 0 ? recipe : throw new ContentMistake(file, 1, "A sound needs a layer.");
    }

    static byte[] Bake(string file)
    {
        var recipe = Read(file);
        try
        {
            return SoundFile.Write(new Synthesizer(recipe).Play(Path.GetFileNameWithoutExtension(file)));
        }
        catch (FormatException e)
        {
            // PitchOf quotes the wrong note first in its message. The line given is the first in
            // the file that contains that text: with two lines before it, 3.
            var note = e.Message.Split('"')[1];
            throw new ContentMistake(file, File.ReadLines(file).TakeWhile(line => !line.Contains(note)).Count() + 1, e.Message);
        }
    }
}
