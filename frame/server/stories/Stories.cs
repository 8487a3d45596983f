using static Whale.Frame.Stage;

namespace Whale.Frame;

/// <summary>
/// Animated stories for children, which the app's embedded server sends as video files. The numbers after an emoji's name are its position,
/// size and angle. Those in <c>Ease</c> are the beginning and the duration of a movement. The last one in <c>Wave</c> is the duration of a
/// swing.
/// </summary>
static class Stories
{
    /// <summary>
    /// The stories by the names of their files. Apps and clinics' servers have used these names since the films were in the AVI format.
    /// </summary>
    public static IReadOnlyDictionary<string, Story> All { get; } = new Dictionary<string, Story>
    {
        ["lost_chick.avi"] = new(Tunes.Farm,
            new("草地上有一颗蛋，动来动去。", Sounds.Place, (stage, time) =>
            {
                Meadow(stage, time);
                stage.Put("nest-with-eggs", 300, 380, 130);
                var hasHatched = time > 3;
                if (hasHatched) stage.Put("hatching-chick", 480, 340 - 30 * MathF.Abs(Wave(time, 1)), 190);
                else stage.Put("egg", 480, 340, 190, 12 * Wave(time, 0.6f));
            }),
            new("小鸡出来了。妈妈在哪里？", Sounds.Bird, (stage, time) =>
            {
                Meadow(stage, time);
                Chick(stage, time, 760 - 330 * Ease(time, 0.5f, 4));
                stage.Put("butterfly", 250 + 60 * Wave(time, 3), 190 + 40 * Wave(time, 2), 80, 15 * Wave(time, 0.4f));
            }),
            new("“你是我妈妈吗？”“嘎嘎，我是鸭子。”", Sounds.Duck, (stage, time) =>
            {
                Meadow(stage, time);
                stage.WavyArea(0xFF69C7F0, top: 420, shift: time * 40);
                stage.Put("duck", 290, 355 + 6 * Wave(time, 1.2f), 200, 4 * Wave(time, 1.2f), isMirrored: true);
                Chick(stage, time, 900 - 240 * Ease(time, 0, 2));
            }),
            new("“你是我妈妈吗？”“哞，我是奶牛。”", Sounds.Cow, (stage, time) =>
            {
                Meadow(stage, time);
                stage.Put("cow", 310, 300, 290, 2 * Wave(time, 2), isMirrored: true);
                Chick(stage, time, 900 - 230 * Ease(time, 0, 2));
            }),
            new("听！谁在叫？“咯咯咯，宝宝！”", Sounds.Hen, (stage, time) =>
            {
                Meadow(stage, time);
                stage.Put("house", 190, 290, 230);
                stage.Put("musical-note", 340 + 20 * Wave(time, 2), 250 - 20 * time, 60, 10 * Wave(time, 1));
                stage.Put("musical-note", 410 + 20 * Wave(time + 1, 2), 290 - 24 * time, 44, -10 * Wave(time, 1));
                Chick(stage, time, 740);
            }),
            new("找到妈妈啦！妈妈抱抱。", Sounds.Win, (stage, time) =>
            {
                Meadow(stage, time);
                stage.Put("chicken", 380, 250, 220, 3 * Wave(time, 1.5f), isMirrored: true);
                stage.Put("empty-nest", 380, 415, 240);
                Chick(stage, time, 900 - 330 * Ease(time, 0, 2));
                // The hearts appear one after the other, and rise while they grow.
                for (var i = 0; i < 5; i++)
                {
                    var growth = Ease(time, 1.5f + i * 0.3f, 1);
                    stage.Put("red-heart", 500 + i * 75, 190 - 30 * growth + 10 * Wave(time + i, 2), 50 * growth);
                }
            })),

        ["fallen_star.avi"] = new(Tunes.Lullaby,
            new("夜里，一颗星星掉进了大海。", Sounds.Splash, (stage, time) =>
            {
                Night(stage, time);
                var fall = Ease(time, 0.5f, 4.5f);
                stage.Put("star", 700 - 220 * fall, 60 + 420 * fall, 90, 200 * fall);
                stage.WavyArea(0xFF1F5FA8, top: 350, shift: time * 40);
            })
            { SoundDelay = 3 }, // when the star reaches the water
            new("“别哭，”小鲸鱼说，“我送你回家。”", Sounds.Pop, (stage, time) =>
            {
                Deep(stage, time);
                stage.Put("spouting-whale", 900 - 320 * Ease(time, 0, 2.5f), 250 + 10 * Wave(time, 2), 270);
                Star(stage, time, 250, 330);
            }),
            new("小鱼和海龟来带路。", Sounds.Pop, (stage, time) =>
            {
                Deep(stage, time);
                var distance = 60 * time;
                stage.Put("turtle", 330 - distance, 190 + 12 * Wave(time, 2), 130);
                stage.Put("tropical-fish", 300 - distance, 350 + 12 * Wave(time + 1, 2), 100);
                stage.Put("spouting-whale", 780 - distance, 270 + 10 * Wave(time, 2.5f), 250);
                Star(stage, time, 560 - distance, 260);
            }),
            new("他们游啊游，游到了海面上。", Sounds.Splash, (stage, time) =>
            {
                Night(stage, time);
                var rise = 190 * Ease(time, 0.3f, 2.5f);
                stage.Put("spouting-whale", 520, 500 - rise + 8 * Wave(time, 2), 280);
                Star(stage, time, 330, 480 - rise);
                stage.WavyArea(0xFF1F5FA8, top: 370, shift: time * 40);
            }),
            new("小鲸鱼用力一喷：“呼——！”", Sounds.Whoosh, (stage, time) =>
            {
                Night(stage, time);
                var flight = Ease(time, 1, 3.5f);
                var isSpouting = time > 1;
                if (isSpouting) Fountain(stage, time);
                stage.Put("spouting-whale", 520, 330 + 8 * Wave(time, 2), 280);
                Star(stage, time, 470, 190 - 130 * flight);
                stage.WavyArea(0xFF1F5FA8, top: 370, shift: time * 40);
            }),
            new("星星回家了。晚安，小鲸鱼。", Sounds.Win, (stage, time) =>
            {
                Night(stage, time);
                stage.Put("glowing-star", 470, 90, 110 + 12 * Wave(time, 1.5f), 6 * Wave(time, 3));
                stage.Put("spouting-whale", 520 - 20 * time, 330 + 8 * Wave(time, 3), 250);
                stage.WavyArea(0xFF1F5FA8, top: 370, shift: time * 40);
            })),

        ["little_seed.avi"] = new(Tunes.CalmSea,
            new("小种子睡在泥土里。", Sounds.Place, (stage, time) =>
            {
                Garden(stage, time, isSunny: true);
                stage.Disc(0xFF5C3A21, 480, 430 + 2 * Wave(time, 3), 20);
                stage.Put("zzz", 530, 395 - 6 * Wave(time, 3), 50);
            }),
            new("下雨了，小种子喝饱了水。", Sounds.Pour, (stage, time) =>
            {
                Garden(stage, time, isSunny: false);
                for (var i = 0; i < 24; i++) stage.Put("droplet", ScatteredX(i), ScatteredFraction(i, time * 0.9f) * 330, 34);
                stage.Disc(0xFF5C3A21, 480, 430, 20 + 6 * Ease(time, 1, 4));
            }),
            new("太阳出来了，它长出了小叶子。", Sounds.Pop, (stage, time) =>
            {
                Garden(stage, time, isSunny: true);
                var size = 150 * Ease(time, 1, 2.5f);
                stage.Put("seedling", 480, 375 - size / 2, size, 3 * Wave(time, 2));
            }),
            new("蜗牛说：“快快长大呀！”", Sounds.LevelUp, (stage, time) =>
            {
                Garden(stage, time, isSunny: true);
                var growth = Ease(time, 0, 5);
                stage.Put("seedling", 480, 300 - 20 * growth, 150 + 40 * growth, 3 * Wave(time, 2));
                stage.Put("snail", 860 - 30 * time, 340, 110);
            }),
            new("看！一朵大大的向日葵。", Sounds.Win, (stage, time) =>
            {
                Garden(stage, time, isSunny: true);
                var size = 330 * Ease(time, 0.5f, 2.5f);
                stage.Put("sunflower", 480, 380 - size / 2, size, 2 * Wave(time, 2));
            }),
            new("蜜蜂和蝴蝶都来跳舞。", Sounds.Bird, (stage, time) =>
            {
                Garden(stage, time, isSunny: true);
                stage.Put("sunflower", 480, 215, 330, 4 * Wave(time, 1.5f));
                stage.Put("honeybee", 250 + 60 * Wave(time, 2), 200 + 50 * Wave(time, 1.3f), 90, 10 * Wave(time, 0.4f));
                stage.Put("butterfly", 720 + 50 * Wave(time, 2.4f), 170 + 60 * Wave(time, 1.7f), 100, 12 * Wave(time, 0.4f));
                stage.Put("snail", 680 - 15 * time, 340, 110);
            })),
    };

    // ---- Backgrounds ----

    static void Meadow(Stage stage, float time)
    {
        stage.Sky(0xFF8FD9FF, 0xFFDDF6FF);
        stage.Put("sun-with-face", 850, 90, 120, 8 * Wave(time, 4));
        stage.Put("cloud", 200 + 12 * time, 90, 130);
        stage.WavyArea(0xFFA6DE86, 300);
        stage.Put("deciduous-tree", 860, 240, 170);
        stage.Put("evergreen-tree", 60, 250, 170);
        stage.WavyArea(0xFF7FCB5E, 390, shift: 300); // Its waves differ from those of the hills behind.
        stage.Put("tulip", 90, 420, 70, 5 * Wave(time, 2));
        stage.Put("blossom", 880, 430, 60, 5 * Wave(time, 2.3f));
    }

    static void Night(Stage stage, float time)
    {
        stage.Sky(0xFF171340, 0xFF5A4AA8);
        stage.Put("crescent-moon", 830, 100, 120);
        // Twinkling stars.
        for (var i = 1; i < 16; i++) stage.Disc(0xFFFFE9A0, ScatteredX(i), ScatteredFraction(i) * 290, 2.5f + 1.5f * Wave(time + i, 2));
    }

    static void Deep(Stage stage, float time)
    {
        stage.Sky(0xFF4FA6E2, 0xFF1B4C90);
        // Rising air bubbles.
        for (var i = 0; i < 14; i++)
        {
            var y = Height * (1 - ScatteredFraction(i, time * 0.07f));
            stage.Disc(0x40FFFFFF, ScatteredX(i), y, 5 + i % 4 * 4);
        }
        stage.WavyArea(0xFFE8CF96, 450);
        stage.Put("coral", 90, 400, 130, 3 * Wave(time, 3));
        stage.Put("spiral-shell", 850, 430, 70);
    }

    static void Garden(Stage stage, float time, bool isSunny)
    {
        if (isSunny)
        {
            stage.Sky(0xFF8FD9FF, 0xFFFFF3CF);
            stage.Put("sun-with-face", 130, 100, 130, 8 * Wave(time, 4));
        }
        else
        {
            stage.Sky(0xFF8DA3B8, 0xFFD3DEE8);
        }
        var cloudSize = isSunny ? 110 : 190;
        for (var i = 0; i < 3; i++) stage.Put("cloud", 330 + i * 230 + 10 * time, 60 + i % 2 * 40, cloudSize);
        stage.WavyArea(0xFF7FCB5E, 365);
        stage.WavyArea(0xFF9A6B43, 390);
    }

    /// <summary>Returns a position between the left and the right edge. Successive numbers give scattered positions.</summary>
    static float ScatteredX(int number) => number * 0.57f % 1 * Width;

    /// <summary>
    /// Returns a scattered fraction of the height, from 0 to 1. Successive numbers give scattered fractions. Change
    /// <paramref name="shift"/> to move the objects.
    /// </summary>
    static float ScatteredFraction(int number, float shift = 0) => (number * 0.755f + shift) % 1;

    // ---- Characters ----

    /// <summary>Draws a hopping chick.</summary>
    static void Chick(Stage stage, float time, float x)
    {
        var hop = 16 * MathF.Abs(Wave(time, 0.9f));
        stage.Put("baby-chick", x, 370 - hop, 120, 5 * Wave(time, 0.9f));
    }

    static void Star(Stage stage, float time, float x, float y) =>
        stage.Put("star", x, y + 8 * Wave(time, 1.8f), 90, 12 * Wave(time, 2.4f));

    /// <summary>Draws the water that the whale spouts. Its drops fly apart, rise and fall.</summary>
    static void Fountain(Stage stage, float time)
    {
        const int drops = 12;
        for (var i = 0; i < drops; i++)
        {
            // From 0, where the drop leaves the whale, to 1, where it disappears.
            var flight = (time * 1.2f + i / (float)drops) % 1;
            var x = 470 + 50 * (i % 5 - 2) * flight;
            var y = 280 - 190 * flight + 130 * flight * flight;
            stage.Disc(0xFF25E6FF, x, y, 11 - 5 * flight);
        }
    }
}
