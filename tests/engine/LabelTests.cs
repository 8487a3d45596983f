namespace Whale.Tests.Engine;

public class LabelTests
{
    [Fact]
    public void Markup_changes_the_look_of_the_enclosed_text()
    {
        var plain = Show(new Label { Text = "用时\n12" });
        var marked = Show(new Label { Text = "<b>用时</b>\n<size=88><color=#FF0000>12</color></size>" });

        Assert.Equal(plain.Size.Y * 1.5f, marked.Size.Y, 0.1f);
        Assert.True(marked.Size.X > plain.Size.X);
        Assert.Equal(plain.Size, Show(new Label { Text = "<size=44><size=88></size>用时</size>\n12" }).Size);
    }

    [Fact]
    public void Invalid_markup_is_shown_as_plain_text()
    {
        var literal = Show(new Label { Text = "1 <2 </c> <size=x>" });
        Assert.Equal(Show(new Label { Text = "1 <2 </c> <size=x>", HasMarkup = false }).Size, literal.Size);
        Assert.True(Show(new Label { Text = "<b>你</b>", HasMarkup = false }).Size.X > Show(new Label { Text = "<b>你</b>" }).Size.X);
    }

    [Fact]
    public void Markup_sets_the_colour_and_size_of_letters()
    {
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            root.AddChild("Front").Add(new Canvas()).Node.AddChild("Text").Add(new Label { Text = "一<size=200><color=#FF0000>一</color></size>", FontSize = 100 });
        }).Screenshot();
        var lit = Enumerable.Range(0, screenshot.Width).Select(x => Enumerable.Range(400, 280).Select(y => screenshot[x, y]).MaxBy(color => color.R)).ToList();
        Assert.Equal(180, lit.Count(color => color.R > 0.9f && color.G < 0.1f), 15f);
        Assert.Equal(90, lit.Count(color => color.G > 0.9f), 10f);
    }

    [Theory]
    [InlineData("一二三四，五六", "一二三|四，五六")]
    [InlineData("一二三（四）五", "一二三|（四）五")]
    [InlineData("一二三四五六", "一二三四|五六")]
    [InlineData("一二三》）。四", "一二|三》）。|四")]
    [InlineData("，，，，，，", "，，，，|，，")]
    [InlineData("一二三 12345", "一二三 |12345")]
    [InlineData("walk around", "walk |around")]
    public void Lines_break_between_words_and_never_before_a_comma_or_after_a_bracket(string text, string lines)
    {
        var label = Show(new Label { Text = text, FontSize = 100, Width = 400 });
        var shown = Enumerable.Range(0, text.Length).GroupBy(index => label.CaretBefore(index + 1).Y, index => text[index]).Select(line => string.Concat(line));
        Assert.Equal(lines, string.Join('|', shown));
    }

    [Fact]
    public void The_caret_is_positioned_before_its_letter()
    {
        var label = Show(new Label { Text = "你好\n世界啊", FontSize = 100, Align = 0 });
        var start = label.CaretBefore(0);
        Assert.Equal(-label.Size.X / 2, start.X, 0.1f);
        Assert.Equal(start + new Vector2(200, 0), label.CaretBefore(2), new Near());
        Assert.Equal(start + new Vector2(100, -130), label.CaretBefore(4), new Near());
        Assert.Equal(start + new Vector2(300, -130), label.CaretBefore(6), new Near());
        Assert.Equal(0, Show(new Label()).CaretBefore(0).X, 0.1f);
    }

    [Fact]
    public void A_letter_missing_from_the_font_is_logged_without_the_text()
    {
        var message = Assert.Throws<LoggedError>(() => Show(new Label { Text = "你好ก" })).Message;
        Assert.Contains("position 3 of the text on the node \"Text\"", message);
        Assert.DoesNotContain("ก", message);
    }

    static Label Show(Label label) => Play.Scene(root => root.AddChild("Text").Add(label)).Get<Label>();

    sealed class Near : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.5f;
        public int GetHashCode(Vector2 point) => 0;
    }
}
