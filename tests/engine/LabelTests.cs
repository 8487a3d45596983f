namespace Whale.Tests.Engine;

public class LabelTests
{
    [Fact]
    public void Markup_changes_the_size_of_the_enclosed_text()
    {
        var plain = Show(new Label { Text = "用时\n12" });
        var withMarkup = Show(new Label { Text = "<b>用时</b>\n<size=88>12</size>" });
        // The default font size is 44, so the second of the two lines is twice as tall as before.
        Assert.Equal(plain.Size.Y * 1.5f, withMarkup.Size.Y, 0.1f);
        // Bold letters are wider.
        Assert.True(withMarkup.Size.X > plain.Size.X);
    }

    [Fact]
    public void Markup_without_text_changes_nothing()
    {
        var plain = Show(new Label { Text = "用时\n12" });
        // 44 is the default size. The tag with the size 88 encloses no text.
        var withEmptyTags = Show(new Label { Text = "<size=44><size=88></size>用时</size>\n12" });
        Assert.Equal(plain.Size, withEmptyTags.Size);
    }

    [Theory]
    [InlineData("1 <2 </c> <size=x>", true)]
    [InlineData("<b>你</b>", false)]
    public void Invalid_markup_is_shown_as_plain_text(string text, bool isInvalid)
    {
        var withMarkup = Show(new Label { Text = text });
        var withoutMarkup = Show(new Label { Text = text, HasMarkup = false });
        var isShownAsPlainText = withMarkup.Size == withoutMarkup.Size;
        Assert.Equal(isInvalid, isShownAsPlainText);
    }

    [Fact]
    public void Spaced_letters_stay_centred_in_a_wider_label()
    {
        var plain = Show(new Label { Text = "一一一", FontSize = 100 });
        var spaced = Show(new Label { Text = "一一一", FontSize = 100, LetterSpacing = 0.5f });
        const float space = 50;
        Assert.Equal(plain.Size.X + 3 * space, spaced.Size.X, 0.1f);
        // The middle letter stays in place, so the first one moves to the left by one space.
        Assert.Equal(plain.CaretPositionAt(0).X - space, spaced.CaretPositionAt(0).X, 0.1f);
    }

    [Fact]
    public void Markup_sets_the_colour_and_size_of_letters()
    {
        var label = new Label { Text = "一<size=200><color=#FF0000>一</color></size>", FontSize = 100 };
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            root.AddChild("Front").Add(new Canvas()).Node.AddChild("Text").Add(label);
        }).Screenshot();

        // Each letter is a horizontal stroke, so its width is the number of columns in which it is visible: nine tenths of the font size.
        var brightestInColumn = Enumerable.Range(0, screenshot.Width).Select(x => BrightestInColumn(screenshot, x)).ToList();
        var redColumns = brightestInColumn.Count(color => color.R > 0.9f && color.G < 0.1f);
        var whiteColumns = brightestInColumn.Count(color => color.G > 0.9f);
        Assert.Equal(180, redColumns, 15f);
        Assert.Equal(90, whiteColumns, 10f);
    }

    static Color BrightestInColumn(Screenshot screenshot, int x)
    {
        var rowsOfText = Enumerable.Range(ScreenshotCenter.Y - 140, 280);
        // The letters are red or white, so both have the full red. The background is black.
        return rowsOfText.Select(y => screenshot[x, y]).MaxBy(color => color.R);
    }

    [Theory]
    [InlineData("一二三四，五六", "一二三|四，五六")]
    [InlineData("一二三（四）五", "一二三|（四）五")]
    [InlineData("一二三四五六", "一二三四|五六")]
    [InlineData("一二三》）。四", "一二|三》）。|四")]
    [InlineData("，，，，，，", "，，，，|，，")] // has no better place to break
    [InlineData("一二三 12345", "一二三 |12345")]
    [InlineData("walk around", "walk |around")]
    public void Lines_break_between_words_and_never_before_a_comma_or_after_a_bracket(string text, string expectedLines)
    {
        var label = Show(new Label { Text = text, FontSize = 100, Width = 400 }); // Four Chinese characters fit into a line.
        Assert.Equal(expectedLines, TextWithLineBreaks(label));
    }

    /// <summary>Returns a label's text with a | between its lines.</summary>
    static string TextWithLineBreaks(Label label)
    {
        var text = "";
        for (var index = 0; index < label.Text.Length; index++)
        {
            var beginsLine = index > 0 && LineYOf(index) != LineYOf(index - 1);
            if (beginsLine) text += '|';
            text += label.Text[index];
        }
        return text;

        // Returns the y of the caret behind a letter. In front of a line's first letter, the caret may still be in the previous line.
        float LineYOf(int index) => label.CaretPositionAt(index + 1).Y;
    }

    [Fact]
    public void A_line_that_wraps_after_a_comma_is_centred_like_one_with_a_line_break_there()
    {
        // The full stop doesn't fit into the first line. It can't start a line, so the letter before it moves to the second line too.
        var wrapped = Show(new Label { Text = "一二，三。", FontSize = 100, Width = 400 });
        var withLineBreak = Show(new Label { Text = "一二，\n三。", FontSize = 100, Width = 400 });
        Assert.Equal(withLineBreak.CaretPositionAt(0).X, wrapped.CaretPositionAt(0).X, 0.1f);
    }

    [Fact]
    public void The_caret_is_positioned_before_its_letter()
    {
        const int letterWidth = 100;
        const int lineHeight = 130;
        const float leftAligned = 0;
        var label = Show(new Label { Text = "你好\n世界啊", FontSize = letterWidth, Align = leftAligned });
        var start = label.CaretPositionAt(0);
        Assert.Equal(-label.Size.X / 2, start.X, 0.1f);
        AssertCaret(index: 2, column: 2, line: 0);
        AssertCaret(index: 4, column: 1, line: 1);
        AssertCaret(index: 6, column: 3, line: 1);

        void AssertCaret(int index, int column, int line)
        {
            var expected = start + new Vector2(column * letterWidth, -line * lineHeight);
            var caret = label.CaretPositionAt(index);
            Assert.True(Vector2.Distance(expected, caret) < 0.5f, $"The caret before letter {index} is at {caret} instead of {expected}.");
        }
    }

    [Fact]
    public void The_caret_of_an_empty_label_is_in_its_centre()
    {
        var label = Show(new Label());
        Assert.Equal(0, label.CaretPositionAt(0).X, 0.1f);
    }

    [Fact]
    public void A_letter_missing_from_the_font_is_logged_without_the_text()
    {
        var error = Assert.Throws<LoggedError>(() => Show(new Label { Text = "你好ก" }));
        Assert.Contains("position 3 of the text on the node \"Text\"", error.Message);
        Assert.DoesNotContain("ก", error.Message);
    }

    static Label Show(Label label) => Play.Scene(root => root.AddChild("Text").Add(label)).Get<Label>();
}
