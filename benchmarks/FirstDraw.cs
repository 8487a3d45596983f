namespace Whale.Benchmarks;

/// <summary>Measures how much longer a frame takes when a picture and a large Chinese character are drawn for the first time.</summary>
static class FirstDraw
{
    const int FirstLetter = '一';

    public static Measurement InAFrame(Window window)
    {
        var picture = new Picture { Size = new(2.5f) };
        var letter = new Label { FontSize = 200 };
        var world = BenchmarkScene.Open(root =>
        {
            root.AddChild("Picture").Add(picture);
            root.AddChild("Front").Add<Canvas>().Node.AddChild("Letter").Add(letter);
        });
        var shownCount = 0;
        var times = Timing.Compare(() => window.RunFrame(world), ShowSomethingNew);
        return new("New picture and letter, additional ms in the first frame", times[1] - times[0], 4);

        void ShowSomethingNew()
        {
            picture.Art = Art.Svg(32, 32, $"""
                <circle cx="16" cy="16" r="{4 + shownCount % 12}" fill="#FFD23F"/>
                <path d="M4 16L28 4V28Z" fill="#1E6FD9"/>
                """);
            letter.Text = char.ConvertFromUtf32(FirstLetter + shownCount);
            shownCount++;
            window.RunFrame(world);
        }
    }
}
