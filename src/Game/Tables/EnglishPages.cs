/*
 * Maps text keys to long English pages through one switch that returns constant strings and keeps
 * no state. A key without a page gives null, so a caller can tell "no page here" from a text and
 * use another source. From 9140 on the keys come in pairs: the one ending in 0 introduces a
 * feature and the next one lists its numbered rules, as 9160 and 9161 do for the fortresses. The
 * bracketed hex tags are part of the returned string; nothing here strips or interprets them.
 */
namespace Game;

/// <summary>English story and guide pages, which replace the English texts of the string table.</summary>
public static class EnglishPages
{
    /// <summary>
    /// The raw literals lose the indentation of their closing quotes, and the line breaks next to
    /// the opening and closing quotes do not count: page 9171 starts directly with "1." and ends
    /// without a line break. A text line indented less than the closing quotes does not compile.
    /// Blank lines stay in the result and separate the paragraphs. Quotation marks need no escape,
    /// as in 2001, while fewer than three stand in a row. A key used twice is a compile error.
    /// Numbers in the rules, such as the ten monsters of 9141, are plain words and do not follow
    /// any game setting.
    /// </summary>
    public static string? Find(int key) => key switch
    {
        2001 => """
            [FFF2CB]You only meant to follow the path to its end.

            Something rustled in the ferns, and there it sat: a small round creature with the morning light on its fur. It looked at you as if it had been waiting.

            [9FD8FF]"It came to you by itself,"[FFF2CB] said a girl behind you, out of breath. [9FD8FF]"They never do that. Not since the old days."

            [FFF2CB]She looked from the creature to you and back again.

            [F5B83D]"Then it is true. You are the Guardian of Prophecy!"
            """,
        2841 => """
            [FFF2CB]Long ago three mana kept nature in balance: [FF9A7A]the mana of fire[FFF2CB], [8CCBFF]the mana of water[FFF2CB] and [9BE3A6]the mana of the woods[FFF2CB].

            An evil spirit wanted their power for itself. It had no body, so it sent an avatar into the world, and wherever the avatar walked the rivers stood still and the trees forgot the spring.

            [F5B83D]Ziro and his friends[FFF2CB] went to meet it. They fought for three days and three nights. On the fourth morning the avatar was gone, and the birds began to sing again.
            """,
        2842 => """
            [FFF2CB]But a spirit does not die with its avatar. It came back, angrier than before, and what it could not own it broke.

            The three mana burst into countless pieces and rained down on the whole world: into gardens, onto rooftops, into the street where you live.

            [9BE3A6]Where a piece fell, a Roraz was born.

            [FFF2CB]Some are shy, some are wild, and all of them carry a little of the old power. Find them before the spirit does.

            [F5B83D]The world is calling you, Guardian. Will you go?
            """,
        9140 => """
            [FFF2CB]Welcome to [F5B83D]Croud Castle[FFF2CB]!

            Its master collects strong opponents and loves a good show. Fight your way through his halls and he pays you in [9FD8FF]croud coins[FFF2CB].

            Spend them in the castle's own shop, on things that nobody else sells.
            """,
        9141 => """
            1. Choose ten elite monsters. They stay with you for the whole run.

            2. Take support items along. What you use is gone.

            3. Every battle has a time limit, and the clock is the same for all of them.

            4. Between battles your monsters recover a little.

            5. Now and then the castle's shop opens on the way. It does not stay open for long.
            """,
        9150 => """
            [FFF2CB]On clear nights the [9FD8FF]Pond of Moon[FFF2CB] shows you other players' monsters.

            Meet them [F5B83D]one against one[FFF2CB] or [F5B83D]two against two[FFF2CB].

            Complete the [9FD8FF]moonlight mission[FFF2CB] on the way and the pond gives you a present.
            """,
        9151 => """
            1. You can take up three challenges a day.

            2. The pond picks the decks. Each time they are different.

            3. After five battles you receive your reward.

            4. Win several times in a row: the longer the streak, the greater the reward.
            """,
        9160 => """
            [FFF2CB]The [F5B83D]Maha Clan[FFF2CB] has built its fortresses deep in the wild and filled them with treasure.

            Each fortress guards [9FD8FF]rewards of its own[FFF2CB]: cards, eggs and rare materials.

            Choose the one that has what you need.
            """,
        9161 => """
            1. A fortress lets you in only with the right masks. Its gate shows which ones, and how many.

            2. Every fortress has its own rewards. A harder battle brings better ones.

            3. Some fortresses are locked. Open them with Kolvas.
            """,
        9170 => """
            [FFF2CB]Hold a [F5B83D]printed monster card[FFF2CB] in front of the camera, and the monster steps out of it!

            Keep the card in the middle of the picture.

            [FF9A7A]When the card leaves the focus, the summon is cancelled.
            """,
        9171 => """
            1. Press START to begin the game.

            2. Defeat as many enemies as you can before the time is up. Each of them drops coins.

            3. Move your monster with the virtual pad.

            4. Pick up watches for extra time: 5 seconds, 3 seconds or, with bad luck, 0.

            5. There is a limit to the coins you can earn in a day.
            """,
        _ => null,
    };
}
