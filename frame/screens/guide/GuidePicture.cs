using SkiaSharp;

namespace Whale.Frame;

/// <summary>A picture that explains the training in four steps, even to children who can't read.</summary>
static class GuidePicture
{
    const float StepWidth = 420;
    const float Height = 600;

    static readonly (Art Picture, string Title, string[] Lines, string Color)[] Steps =
    [
        (Glasses.OnFace, "戴红蓝眼镜", ["开始页画着眼镜才戴", "套在自己的眼镜外面", "蓝色在左，红色在右", "关掉电脑的护眼模式"], "#FFE3DC"),
        (Art.Emoji("video-game"), "挑个游戏", ["点“开始训练”", "不戴红蓝眼镜时，", "大多要遮住好眼，", "怎么遮，听医生的"], "#FFF0CF"),
        (Art.Emoji("stopwatch"), "每天坚持", ["练哪几类，听医生的", "每类每天练一会儿", "坐正，离屏幕一臂远", "时间到了，明天再来"], "#E1F5D6"),
        (Art.Emoji("spouting-whale"), "鲸鱼长大", ["每天练够就能得经验", "小鲸鱼就会破壳长大"], "#DDF0FF"),
    ];

    public static Art Art { get; } = Art.Painted(StepWidth * Steps.Length, Height, Paint);

    static void Paint(SKCanvas canvas)
    {
        canvas.Clear(SKColors.White);
        for (var i = 0; i < Steps.Length; i++) PaintStep(canvas, i);
    }

    static void PaintStep(SKCanvas canvas, int index)
    {
        const float margin = 14;
        const float pictureWidth = 190;
        var (picture, title, lines, color) = Steps[index];
        var left = index * StepWidth;
        var center = left + StepWidth / 2;
        using var background = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true };
        canvas.DrawRoundRect(left + margin, margin, StepWidth - margin * 2, Height - margin * 2, 44, 44, background);

        // Centres wide pictures vertically, in the space that a square one fills.
        var pictureHeight = pictureWidth * picture.Size.Y / picture.Size.X;
        var pictureTop = 56 + (pictureWidth - pictureHeight) / 2;
        picture.Paint(canvas, center - pictureWidth / 2, pictureTop, pictureWidth);

        Art.DrawText(canvas, $"{index + 1}. {title}", x: center, y: 326, size: 52, Weight.Black, Theme.Ink);
        foreach (var (lineIndex, line) in lines.Index())
            Art.DrawText(canvas, line, x: center, y: 394 + lineIndex * 52, size: 38, Weight.Bold, Theme.FaintInk);
    }
}
