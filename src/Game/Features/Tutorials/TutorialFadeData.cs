/*
 * Keeps holes together so that they can be hidden at once, after which the group is empty and can
 * be filled anew.
 */
namespace Zarnock.Game.Features.Tutorials;

/// <summary>The holes of one id.</summary>
public sealed class TutorialFadeData
{
    readonly List<TutorialFadeItem> m_fadeItems = [];

    public IReadOnlyList<TutorialFadeItem> FadeItems => m_fadeItems;

    public void AddItem(TutorialFadeItem item) => m_fadeItems.Add(item);

    public void HideAllItems()
    {
        foreach (var item in m_fadeItems) item.Hide();
        m_fadeItems.Clear();
    }
}
