using Newtonsoft.Json;

namespace Zarnock.Game.Events.Shared;

public sealed class ThematicsEventLevelInfoData
{
    [JsonProperty("chapter_list")] public List<ThematicsEventChapterData> ChapterList { get; set; } = [];

    public int GetChaptersCount() => ChapterList.Count;

    /// <summary>-1 for a chapter that isn't there.</summary>
    public int GetChapterLevelsCount(int chapter) => ChapterList.ElementAtOrDefault(chapter)?.GetAllLevelCount() ?? -1;

    public int GetAllLevelCount() => GetLevelsBefore(ChapterList.Count);
    public int GetLevelsBefore(int chapter) => ChapterList.Take(chapter).Sum(data => data.GetAllLevelCount());

    /// <summary>How many of so many levels of the book belong to a chapter.</summary>
    public int GetScoreForChapter(int chapter, int levels) => Math.Clamp(levels - GetLevelsBefore(chapter), 0, ChapterList[chapter].GetAllLevelCount());

    /// <summary>How many chapters are full with so many levels.</summary>
    public int GetFullChaptersCount(int levels) => Enumerable.Range(1, ChapterList.Count).Count(count => GetLevelsBefore(count) <= levels);

    /// <summary>The index of the chapter that is read after so many levels; in the end, that of the last.</summary>
    public int GetOpenChapter(int levels) => Math.Min(GetFullChaptersCount(levels), ChapterList.Count - 1);
}

public sealed class ThematicsEventChapterData
{
    static readonly PositionMarkData[] s_usualMarks =
    [
        new() { Position = 0.2f, Value = 10 }, new() { Position = 0.3f, Value = 15 }, new() { Position = 0.5f, Value = 25 },
        new() { Position = 0.8f, Value = 30 }, new() { Position = 0.975f, Value = 40 },
    ];

    [JsonProperty("chapter")] public List<PositionMarkData>? ChapterElementList { get; set; }

    /// <summary>Each opens a piece of the picture. The last one ends the chapter.</summary>
    [JsonIgnore] public IReadOnlyList<PositionMarkData> Marks => ChapterElementList is { Count: > 0 } marks ? marks : s_usualMarks;

    public int GetAllLevelCount() => Marks[^1].Value;
}
