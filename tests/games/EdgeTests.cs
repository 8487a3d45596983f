namespace Whale.Tests.Games;

/// <summary>Tests that no button which the child may hold down reaches the edge of the screen, where a held finger doesn't count.</summary>
public class EdgeTests
{
    public static TheoryData<string> Games => ScenesOfGames.Games;

    [Theory]
    [MemberData(nameof(Games))]
    public void A_control_button_can_be_held_anywhere(string game)
    {
        foreach (var play in ScenesOfGames.OpenPages(game))
        {
            var controlButtons = play.World.FindAll<Button>().Where(button => button.Node.Name == "Control button");
            foreach (var button in controlButtons)
            {
                var center = play.World.Viewport.ScreenPositionOf(button.Node);
                var halfSize = SizeOnScreen.Of(button.Node) / 2;
                var distanceToNearestEdges = Vector2.Min(center, Screen.Size - center) - halfSize;
                Assert.InRange(distanceToNearestEdges.X, Input.EdgeWidth, Screen.Size.X);
                Assert.InRange(distanceToNearestEdges.Y, Input.EdgeWidth, Screen.Height);
            }
        }
    }
}
