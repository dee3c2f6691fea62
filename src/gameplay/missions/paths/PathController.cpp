/*
 * Lays a grid of cells when the mission's entities are loaded and finds ways on it with an A*
 * search. GetPath turns both points into cells, FindPath spreads out from the first through
 * OfferNodesAdjoin and Offer, and the parents left in the nodes are then followed back. The costs
 * live in the grid itself, so searches share them and must not overlap.
 */
#include "gameplay/missions/paths/PathController.h"

#include "core/FightNews.h"
#include "engine/physics/PhysicsWorld.h"

#include <cmath>

FIELDS(PathController, gridLength, gridWidth, nodeRadius, layerMask)

namespace {
/// Halves go to the even number.
int Nearest(float number) { return static_cast<int>(std::lrint(number)); }
} // namespace

void PathController::OnFirstFrame() {
    Listen(EngineNotifications::MissionEntitiesLoaded, &PathController::CreateGrid);
}

void PathController::CreateGrid() {
    const float side = 2 * nodeRadius;
    // With a radius of 0.5 a cell is 1 wide, and a length of 20 gives 20 cells. A radius of zero
    // gives no cells instead of a division by zero.
    nodeCountX_ = side > 0 ? Nearest(gridLength / side) : 0;
    nodeCountY_ = side > 0 ? Nearest(gridWidth / side) : 0;
    corner_ = GetPlace().Position() - glm::vec3(gridLength, 0, gridWidth) / 2.f;
    std::uint32_t mask = 0;
    for (const std::string& layer : layerMask)
        mask |= layers::Mask({layer});

    physics::PhysicsWorld& physics = physics::PhysicsWorld::Current();
    nodeMap_.clear();
    // The order, x outside and y inside, must match IndexOf, which computes x * nodeCountY_ + y.
    for (int x = 0; x < nodeCountX_; ++x) {
        for (int y = 0; y < nodeCountY_; ++y) {
            const glm::vec3 middle = corner_ + glm::vec3(x, 0, y) * side + glm::vec3(1, 0, 1) * nodeRadius;
            nodeMap_.push_back({!physics.TouchesSphere(middle, nodeRadius, mask), middle, x, y});
        }
    }
}

std::size_t PathController::IndexOf(glm::vec3 point) const {
    const auto along = [](float share, int count) {
        // The clamp keeps the index within the grid: of 20 cells, a share of 1.3 becomes 1 and
        // gives index 19.
        return Nearest(std::clamp(share, 0.f, 1.f) * static_cast<float>(count - 1));
    };
    return IndexOf(along((point.x - corner_.x) / gridLength, nodeCountX_),
                   along((point.z - corner_.z) / gridWidth, nodeCountY_));
}

int PathController::GetDistanceNodes(const Node& a, const Node& b) {
    const int x = std::abs(a.gridX - b.gridX), y = std::abs(a.gridY - b.gridY);
    // Goes across as far as both axes allow and straight for the rest: 3 cells by 1 costs 14 + 2 *
    // 10 = 34.
    return 14 * std::min(x, y) + 10 * std::abs(x - y);
}

std::vector<glm::vec3> PathController::GetPath(glm::vec3 start, glm::vec3 end) {
    Node& first = nodeMap_[IndexOf(start)];
    const Node& last = GetNodeByPosition(end);
    if (&first == &last || !FindPath(first, last))
        return {};
    std::vector<glm::vec3> path{end};
    // Runs from the last cell back to the first, which is left out; hence the reversal below.
    for (const Node* node = &last; node != &first; node = node->parent)
        path.push_back(node->worldPosition);
    std::ranges::reverse(path);
    return path;
}

/// Takes the cheapest cell first; of equal ones the nearer to the end, then the one that was found first.
bool PathController::FindPath(Node& start, const Node& end) {
    // A new number makes the costs of all earlier searches stale without a pass over the grid.
    ++searches_;
    arrivals_ = 0;
    openList_.clear();
    Offer(start, nullptr, end);
    while (!openList_.empty()) {
        std::ranges::pop_heap(openList_, std::greater{});
        Node& node = *openList_.back().node;
        openList_.pop_back();
        if (&node == &end)
            return true;
        // A cell that got cheaper has an older, dearer entry in the heap as well. When that one
        // comes up, the cell is closed and is passed over.
        if (!std::exchange(node.isClosed, true))
            OfferNodesAdjoin(node, end);
    }
    return false;
}

void PathController::OfferNodesAdjoin(const Node& from, const Node& end) {
    // Only neighbours are tested for being open. The first cell is offered directly, so a way may
    // start in a shut cell but not end in one.
    for (int x = std::max(from.gridX - 1, 0); x <= std::min(from.gridX + 1, nodeCountX_ - 1); ++x)
        for (int y = std::max(from.gridY - 1, 0); y <= std::min(from.gridY + 1, nodeCountY_ - 1); ++y)
            if (Node& node = nodeMap_[IndexOf(x, y)]; node.canThrough && &node != &from)
                Offer(node, &from, end);
}

void PathController::Offer(Node& node, const Node* from, const Node& end) {
    const int cost = from ? from->gCost + GetDistanceNodes(*from, node) : 0;
    // The first meeting in this search resets the cell; later ones count only if they are cheaper.
    // A cell known at 24 and reached again at 20 gets the new parent and a second heap entry, but
    // keeps its arrival number.
    if (std::exchange(node.search, searches_) != searches_) {
        node.arrival = arrivals_++;
        node.isClosed = false;
        node.hCost = GetDistanceNodes(node, end);
    } else if (node.isClosed || cost >= node.gCost) {
        return;
    }
    node.gCost = cost;
    node.parent = from;
    openList_.push_back({node.FCost(), node.hCost, node.arrival, &node});
    std::ranges::push_heap(openList_, std::greater{});
}
