// Small hands swipe at the edges, too: leaving the game takes two swipes. If the bar there were hidden, one would do.
class GameViewController: CAPBridgeViewController {
    override var prefersStatusBarHidden: Bool { true }
    override var preferredScreenEdgesDeferringSystemGestures: UIRectEdge { .all }
}
