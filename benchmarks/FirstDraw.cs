namespace Whale.Benchmarks;

/// <summary>Measures how much longer a frame takes when a picture and a large Chinese character are drawn for the first time.</summary>
static class FirstDraw
{
    const int FirstCharacter = '一';

    public static Measurement Measure(Window window)
    {
        var picture = new Picture { Size = new(2.5f) };
        var character = new Label { FontSize = 200 };
        var world = BenchmarkScene.Open(root =>
        {
            root.AddChild("Picture").Add(picture);
            root.AddChild("Front").Add<Canvas>().Node.AddChild("Character").Add(character);
        });
        var shownCount = 0;
        var times = Timing.Compare(() => window.RunFrame(world), ShowSomethingNew);
        var usualTime = times[0];
        var timeOfFirstDraw = times[1];
        return new("New picture and letter, additional ms in the first frame", timeOfFirstDraw - usualTime, Limit: 4);

        // Each call creates a new picture, even if it looks like an earlier one, and shows another character. So no texture can be reused.
        void ShowSomethingNew()
        {
            picture.Art = Art.Svg(32, 32, $"""
                <circle cx="16" cy="16" r="{4 + shownCount % 12}" fill="#FFD23F"/>
                <path d="M4 16L28 4V28Z" fill="#1E6FD9"/>
                """);
            character.Text = char.ConvertFromUtf32(FirstCharacter + shownCount);
            shownCount++;
            window.RunFrame(world);
        }
    }
}
