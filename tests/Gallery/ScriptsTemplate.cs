using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class ScriptsPage : UiComponent;

/// <summary>One thought in many scripts, drawn with the computer's fonts where the game's own has no letters; and pictures among letters.</summary>
sealed class ScriptsTemplate : Template<ScriptsPage>
{
    static readonly string[] s_thoughts =
    [
        "The sea keeps no calendar, yet it is never late.",
        "Η θάλασσα δεν κρατά ημερολόγιο, κι όμως ποτέ δεν αργεί.",
        "Море не ведёт календаря, но никогда не опаздывает.",
        "הים אינו מנהל יומן, ובכל זאת אינו מאחר לעולם (3 גלים).",
        "البحر لا يملك تقويمًا، ومع ذلك لا يتأخر أبدًا (٣ أمواج).",
        "समुद्र कोई पंचांग नहीं रखता, फिर भी वह कभी देर नहीं करता।",
        // Lines end between words, though no spaces tell where these are.
        "ทะเลไม่มีปฏิทิน แต่ก็ไม่เคยมาสาย เรือลำนี้จะไปตลาดกับลมทะเลที่พัดมาจากท่าเรือเก่า",
        // Lines end between words only; one word is written in single jamo.
        "바다는 달력이 없지만 결코 늦지 않는다. 등대지기는 오늘도 \u1107\u1161\u1103\u1161\u1105\u1173\u11AF 기다린다.",
        "海は暦を持たないのに、決して遅れない。",
        "大海没有日历，却从不迟到。",
        "Ծովը օրացույց չի պահում, բայց երբեք չի ուշանում։",
        "ზღვას კალენდარი არ აქვს, მაგრამ არასოდეს აგვიანებს.",
        "Marks: ố ẹ̀ c̈ Z̷ á̂̃  Ligatures: office, waffle  Fractions: ½ ⅔",
        "Pictures: 😀 👍🏽 👩‍👩‍👧‍👦 🇳🇴 🇯🇵 ❤️ 1️⃣ ⚓ in a line",
        "Side by side: |😀😀🟥🟦|🇳🇴🇸🇪|👩‍🚀|",
        "Left שלום 123 عربي right, and \uD800 lone halves",
    ];

    protected override Node Build(ScriptsPage page) => new("Scripts", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        s_thoughts.Select((thought, i) => new Node("Text", rect: UiRect.Box(1000, 136, 40, -30 - 142 * i, Anchor.TopLeft))
        {
            new Glyphora { Text = thought, FontSize = 42, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink, VerticalAlignment = VerticalAlignment.Middle },
        }),
    };
}
