namespace Whale.Tests.Kit;

/// <summary>Scenes laid out in the kit's words, and played.</summary>
public class WordsTests
{
    [Fact]
    public void Buttons_are_found_by_their_text_and_a_panel_covers_what_is_beneath()
    {
        var told = new List<string>();
        var panel = default(Node)!;
        var play = Play.Scene(_ =>
        {
            Layer(Button("下面", click: () => told.Add("below")));
            panel = Panel("选择训练眼", Row(Button("左眼", Theme.Blue, () => told.Add("left")), Button("右眼", Theme.Red)));
        });
        play.Tap("左眼").Tap("下面");
        Assert.Equal(["left"], told);
        panel.Hide();
        play.Tap("下面");
        Assert.Equal(["left", "below"], told);
        Assert.Empty(play.Errors);
    }

    [Fact]
    public void A_game_can_add_to_a_list_while_it_runs()
    {
        var list = default(ScrollList)!;
        var play = Play.Scene(_ => list = List(600, 400));
        for (var level = 1; level <= 9; level++) list.Put(Button($"第 {level} 关"));
        play.Frames(1);
        Assert.Equal(9 * Theme.ControlHeight + 8 * Theme.Gap, list.Content.Size.Y);
    }
}
