namespace Whale.Kit.Showcase;

/// <summary>Shows a scrolling list, and a popup that opens from the list.</summary>
public sealed class ListScene : GameScene
{
    protected override Scenery Scenery => Scenery.Space;

    protected override void Build()
    {
        var chosen = Text("");
        var popup = Popup("出发！", chosen);
        popup.AddElement(Button("好的", click: popup.Hide));
        popup.Hide();

        var list = List(700, 640);
        Panel("选择关卡", list);
        for (var level = 1; level <= 30; level++)
        {
            var name = $"第 {level} 关";
            var button = Button(name, Theme.Purple, () => Choose(name));
            list.AddElement(button.Sized(560, Theme.ControlHeight));
        }
        popup.BringToFront();

        void Choose(string name)
        {
            chosen.Text = name;
            popup.Show();
        }
    }
}
