using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class SceneTests
{
    private readonly Scene _scene = new(new Clock());

    [Theory]
    [InlineData("\"node\": 1", "\"node\": 9")]
    [InlineData("\"attributes\"", "\"things\"")]
    [InlineData("\"joints\": [ 0, 1 ]", "\"joints\": [ 0, 7 ]")]
    [InlineData("\"skin\": 0 }", "\"skin\": 0, \"extras\": { \"bind\": { \"bones\": [ \"foot\" ] } } }")]
    public void A_model_with_a_fault_is_refused_before_anybody_draws_it(string right, string wrong) =>
        Assert.Throws<InvalidDataException>(() => ModelFile.Read(SmallModel.Make(right, wrong), "faulty"));
}
