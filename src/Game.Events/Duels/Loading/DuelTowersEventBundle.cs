using Newtonsoft.Json;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Duels;

/// <summary>The towers of a run, from the lowest.</summary>
public sealed record DuelTowersEventBundle(List<DuelTowersEventAuthorBundle> AuthorBundles)
{
    /// <summary>The last one for all that would come after it.</summary>
    public DuelTowersEventAuthorBundle? GetAuthorBundle(int index) => AuthorBundles.ElementAtOrDefault(Math.Min(index, AuthorBundles.Count - 1));

    /// <exception cref="JsonException">It is no list of towers with floors.</exception>
    public static DuelTowersEventBundle Read(string json)
    {
        var towers = LevelsJson.NotEmpty(LevelsJson.Read<List<DuelTowersEventAuthorBundle>>(json));
        foreach (var tower in towers) LevelsJson.NotEmpty(tower.Levels);
        return new(towers);
    }
}
