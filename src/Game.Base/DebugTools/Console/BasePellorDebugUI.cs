using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

/// <summary>The tab of cheats: every page's members as rows in groups, and the tester's favourites on a card that floats over them.</summary>
public sealed class BasePellorDebugUI : UiComponent
{
    public const float DefaultScale = 1.5f;
    const float MinScale = 0.6f, MaxScale = 5, ScaleStep = 0.1f, FavoritesWidth = 760;

    [Wired] internal TextField m_filterField = null!;
    [Wired] internal Node m_debugPanel = null!;
    [Wired] internal DebugGroup m_favoritesGroup = null!;
    [Wired] internal DragManipulator m_favoritesGrip = null!;
    [Wired] internal Button m_wrapButton = null!, m_unwrapButton = null!, m_scaleIncreaseButton = null!, m_scaleDecreaseButton = null!;

    readonly List<DebugRow> m_rows = [];
    readonly Dictionary<string, DebugGroup> m_groups = [];
    DebugSettingsWrapper m_settings = new();
    HashSet<DebugGroup>? m_openBefore;

    /// <summary>These groups come first, the others by their names.</summary>
    public List<string> PriorityCategories { get; } =
    [
        "CURRENT LEVEL", "Ads", "Endless Level", "DEV", "0. EVENTS MODULE. SERVER", "1. EVENTS MODULE", "2. EVENTS MODULE. ADD CURRENCY",
        "3. EVENTS MODULE. CLEAR DATA", "4. EVENTS MODULE. TOURNAMENT", "5. EVENTS MODULE. SELECT LEVEL", "6. EVENTS MODULE. ADAPTIVE CHEST",
        "AUTO TEST. Stop test", "AUTO TEST. Common", "AUTO TEST. Endless", "AUTO TEST. Monthly", "AUTO TEST. Thematics", "AUTO TEST. Daily Task",
        "AUTO TEST. Solitaire", "AUTO TEST. Picture Clues", "LEVELS LOADER", "GrowthBook",
    ];

    /// <summary>From the top of the list to its end.</summary>
    public IEnumerable<DebugGroup> Groups => m_groups.Values
        .OrderBy(group => PriorityCategories.IndexOf(group.Title) is >= 0 and var place ? place : int.MaxValue).ThenBy(group => group.Title, StringComparer.InvariantCulture);

    public void Initialize(DebugSettingsWrapper settings)
    {
        m_settings = settings;
        m_filterField.Changed += _ => UpdateFilter();
        m_wrapButton.Clicked += () => SetAllOpen(false);
        m_unwrapButton.Clicked += () => SetAllOpen(true);
        m_scaleIncreaseButton.Clicked += () => SetScale(Math.Min(settings.Scale + ScaleStep, MaxScale));
        m_scaleDecreaseButton.Clicked += () => SetScale(Math.Max(settings.Scale - ScaleStep, MinScale));
        m_favoritesGroup.Node.Rect!.AnchoredPosition = new(settings.FavoritesPositionX, settings.FavoritesPositionY);
        m_favoritesGrip.DragEnded += () =>
        {
            var position = m_favoritesGroup.Node.Rect!.AnchoredPosition;
            (settings.FavoritesPositionX, settings.FavoritesPositionY) = (position.X, position.Y);
            settings.Save();
        };
        ApplyScale();
    }

    /// <summary>Adds a row for each member. They are seen after the next <see cref="Arrange"/>.</summary>
    public void ProcessContainer(object instance, IEnumerable<DebugMemberEntry> members)
    {
        var rows = members.Select(entry => new DebugRow(new(instance, entry), row => SetFavoriteState(row, !row.IsFavorite), RefreshValues)).ToList();
        foreach (var row in rows)
        {
            row.IsFavorite = m_settings.Items.Contains(row.Member.Name);
            if (m_groups.ContainsKey(row.Member.Group)) continue;
            var group = m_groups[row.Member.Group] = new(row.Member.Group, UiRect.Box(100, 100), Fold);
            m_debugPanel.Add(group.Node);
        }
        m_rows.AddRange(rows);
        (instance as INotifyPropertyChanged)?.PropertyChanged += (_, change) =>
        {
            if (change.PropertyName is not null && IsActiveAndEnabled) rows.ForEach(row => row.Refresh());
        };
    }

    public void SetFavoriteState(DebugRow row, bool isFavorite)
    {
        row.IsFavorite = isFavorite;
        m_settings.Items.Remove(row.Member.Name);
        if (isFavorite) m_settings.Items.Add(row.Member.Name);
        m_settings.Save();
        Arrange();
    }

    /// <summary>Puts every row where it belongs. The filter keeps whole groups by their titles, single rows by their names, here or in the code, and all favourites.</summary>
    public void Arrange()
    {
        var (filter, place) = (m_filterField.Text, 0);
        var rows = m_rows.Where(row => !row.IsFavorite && (Matches(row.Member.Group) || Matches(row.Member.Label) || Matches(row.Member.CodeName)))
            .OrderBy(row => row.Member.Order).ToList();
        foreach (var row in m_rows.Except(rows).Where(row => !row.IsFavorite)) row.Hide();
        m_favoritesGroup.Show([.. m_rows.Where(row => row.IsFavorite).OrderBy(row => m_settings.Items.IndexOf(row.Member.Name))]);
        foreach (var group in Groups)
        {
            group.Node.SiblingIndex = place++;
            group.Show(rows.FindAll(row => row.Member.Group == group.Title));
        }

        bool Matches(string name) => name.Contains(filter, StringComparison.OrdinalIgnoreCase);
    }

    internal void Fold(DebugGroup group)
    {
        group.IsOpen = !group.IsOpen;
        Arrange();
    }

    /// <summary>What changed behind the other tab was not shown then.</summary>
    protected override void OnEnabled() => RefreshValues();

    /// <summary>The card grows and shrinks with its rows. However large they are, their stars stay in the window.</summary>
    protected override void OnLateUpdate()
    {
        var card = m_favoritesGroup.Node.Rect!;
        card.SizeDelta = new(Math.Min(FavoritesWidth, Rect.Width / card.Node.LocalScale.X), card.SizeDelta.Y);
        m_favoritesGrip.Place(card.AnchoredPosition);
    }

    /// <summary>Who looks for something wants to see it, once the name is long enough to leave only a few. Afterwards the groups are as they were.</summary>
    void UpdateFilter()
    {
        m_debugPanel.Rect!.AnchoredPosition = default;
        if (m_filterField.Text.Length > 2)
        {
            m_openBefore ??= [.. m_groups.Values.Where(static group => group.IsOpen)];
            SetAllOpen(true);
            return;
        }
        if (m_openBefore is { } open)
            foreach (var group in m_groups.Values) group.IsOpen = open.Contains(group);
        m_openBefore = null;
        Arrange();
    }

    void SetAllOpen(bool isOpen)
    {
        foreach (var group in m_groups.Values) group.IsOpen = isOpen;
        Arrange();
    }

    /// <summary>One cheat may change what any other shows.</summary>
    void RefreshValues() => m_rows.ForEach(row => row.Refresh());

    void SetScale(float scale)
    {
        m_settings.Scale = scale;
        m_settings.Save();
        ApplyScale();
    }

    /// <summary>The list stays as wide as its window.</summary>
    void ApplyScale()
    {
        var scale = m_settings.Scale / DefaultScale;
        m_debugPanel.LocalScale = m_favoritesGroup.Node.LocalScale = new(scale);
        m_debugPanel.Rect!.SetAnchor(new(0.5f - 0.5f / scale, 1), new(0.5f + 0.5f / scale, 1));
        m_debugPanel.Rect!.SizeDelta = new(0, m_debugPanel.Rect.Height);
    }
}
